// What the sanitizer build doesn't hold against the app: SDL lets go of the desktop's message bus without
// ending it.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus-1\n"; }
