// What the sanitizer build doesn't hold against the app when it ends.
extern "C" {

// SDL lets go of the desktop's message bus without ending it.
const char* __lsan_default_suppressions() { return "leak:libdbus-1\n"; }
const char* __lsan_default_options() { return "print_suppressions=0"; }

// What a library still holds counts as lost once it is unloaded.
int dlclose(void*) { return 0; }
}
