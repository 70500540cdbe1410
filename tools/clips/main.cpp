/*
 * Starts one thread for each drawing of a motion and waits for all the clips, ending with 1 if one
 * fails.
 */
#include <cstdio>
#include <filesystem>
#include <future>

#include "tools/clips/Film.h"

// Writes FOLDER/DRAWING.webm for each drawing of a motion (Motion.h).
int main(int count, char** words) {
    namespace fs = std::filesystem;
    using namespace vellicor::tools;
    if (count != 3) {
        std::fprintf(stderr, "vellicor_clips FOLDER MOTION\n");
        return 2;
    }
    try {
        const Motion motion(words[2]);
        std::vector<std::future<void>> clips;
        for (const std::string& drawing : motion.Drawings) {
            const fs::path clip = words[1] / fs::path(drawing).filename().replace_extension("webm");
            // The threads share the motion by reference, which holds because the futures, declared
            // after it, wait for them when destroyed.
            clips.push_back(std::async(std::launch::async, Film, std::cref(motion), drawing, clip));
        }
        for (std::future<void>& clip : clips) clip.get();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
