#pragma once

#include <filesystem>
#include <string>

// The files of a screenshot run. Every function throws on failure.
namespace vellicor::devtools {

// Makes a name usable for one file or folder. It refuses "." and "..", which would lead elsewhere.
std::string EscapePathCharacters(std::string filename);

// Saves the screen as a JPEG at its own resolution, and creates the file's folder.
void CaptureScreenshot(const std::filesystem::path& file);

// Packs all files below the folder into "FOLDER.zip" beside it. The folder stays.
void ArchiveFolder(const std::filesystem::path& folder);

}  // namespace vellicor::devtools
