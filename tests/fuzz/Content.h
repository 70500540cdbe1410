#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// What downloaded bundles hold, for the fuzzer: read, put on stage and drawn in an application that knows the game's
// components.
namespace vellicor::tests {

std::shared_ptr<void> RunAssets();

std::vector<std::string> SampleTemplates();
void ReadTemplate(std::string_view xml);

// The first line is the class, the others are the document.
std::vector<std::string> SampleSettings();
void ReadSettings(std::string_view text);

std::vector<std::string> SampleFonts();
void ReadFont(std::string_view file);

std::vector<std::string> SamplePvrFiles();
void ReadPvrFile(std::string_view file);

std::vector<std::string> SamplePngFiles();
void ReadPngFile(std::string_view file);

}  // namespace vellicor::tests
