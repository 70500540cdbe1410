#pragma once

#include <string>

namespace vellicor::tools {

// The bundles that every start of the game opens. Each throws Mistake for what can't be used.

// Pictures of the interface: every SVG of the folder under its path ("coin", "ui/card"), and the icons of the list as
// "icons/<name>", white, to be tinted. An SVG's size is in points; on its <svg> element may stand
//   data-border="20" or "left bottom right top"   what stays unstretched when it is sliced, in points
//   data-pivot="0.5 0"                            what it stands or turns on; the middle by default
//   data-density="3"                              pixels per point
void PackPictures(const std::string& path, const std::string& folder, const std::string& icons,
                  const std::string& iconSet);

// Everything that is read as text: templates and settings (XML or JSON) by their path without its ending ("ui/button"),
// all other files as they are, by their path ("content/catalogue.json").
void PackData(const std::string& path, const std::string& folder);

// The fonts of a list: name, file, and the fonts that have what it lacks.
void PackFonts(const std::string& path, const std::string& list, const std::string& fontFolder);

// Every sound of a folder by its name.
void PackSounds(const std::string& path, const std::string& folder);

}  // namespace vellicor::tools
