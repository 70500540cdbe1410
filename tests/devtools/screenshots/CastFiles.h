/*
 * Finds what a screenshot run left in the persistent directory and lists the pictures in its
 * folder beside those in its archive, so that a test can compare the two. The archive is looked
 * for first, and the folder is the same path without the extension. Without a readable archive the
 * whole result is empty.
 */
#pragma once

#include <zip.h>

#include <filesystem>
#include <set>
#include <string>

#include "core/utils/ApplicationUtils.h"

namespace vellicor::devtools {

// What the one screenshot run of a test has written.
struct CastFiles {
    std::filesystem::path Folder;              // empty if there is no archive
    std::set<std::string> Pictures, Archived;  // by their paths inside the folder

    static CastFiles Read() {
        namespace fs = std::filesystem;
        if (!fs::exists(core::ApplicationUtils::PersistentDirectory())) return {};
        CastFiles run;
        for (const auto& entry : fs::recursive_directory_iterator(core::ApplicationUtils::PersistentDirectory())) {
            const fs::path& path = entry.path();
            // If several archives match, the last one visited wins, and directories are visited in
            // no fixed order, so a test should leave just one.
            if (path.extension() == ".zip" && path.string().find("/Screen") != std::string::npos) {
                run.Folder = fs::path(path).replace_extension();
            }
        }
        // If nothing was found, the path is just ".zip" and opening it is expected to fail. An
        // inconsistent archive counts as none, too.
        zip_t* archive = zip_open((run.Folder.string() + ".zip").c_str(), ZIP_RDONLY | ZIP_CHECKCONS, nullptr);
        if (!archive) return {};
        for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); ++i)
            run.Archived.insert(zip_get_name(archive, i, 0));
        zip_discard(archive);
        for (const auto& entry : fs::recursive_directory_iterator(run.Folder)) {
            if (entry.is_regular_file()) run.Pictures.insert(entry.path().lexically_relative(run.Folder));
        }
        return run;
    }
};

}  // namespace vellicor::devtools
