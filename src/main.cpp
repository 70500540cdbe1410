/*
 * Prepares the heap, runs the program with its arguments, and turns a standard exception into a
 * message and exit code 1.
 */
#include <exception>
#include <iostream>

#include "desktop/Heap.h"
#include "desktop/Program.h"

int main(int count, char** words) {
    vellicor::desktop::PrepareHeap();
    try {
        vellicor::desktop::RunProgram({words + 1, words + count});
    } catch (const std::exception& error) {
        std::cerr << "Vellicor can't start: " << error.what() << '\n';
        return 1;
    }
}
