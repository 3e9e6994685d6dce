#include "app/start/launch.hpp"

int main(int count, char** words) { return citywalk::Launch({words + 1, words + count}); }
