#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "core/data/IDataProvider.h"

namespace vellicor::presentation {

// Keeps the index of the current theme on disk: a file of four bytes, the least significant first.
class ThemesDataController {
public:
    explicit ThemesDataController(std::function<void(int)> onThemeChanged);

    const std::string SaveDirectoryPath;
    const std::string FileSavePath;

    int CurrentTheme() const { return _currentThemeId; }
    void SetCurrentTheme(int theme);  // saved, and told, when it is another one

    // From the file, or once from where older versions kept it. What can't be read is reported, and the theme stays 0.
    void Load(IDataProvider* migrationDataProvider);

private:
    void Save();
    bool TryMigrate(IDataProvider* migrationDataProvider);
    std::vector<uint8_t> GetBytes() const;
    bool TryFromBytes(std::span<const uint8_t> bytes, std::string& errorMessage);

    std::function<void(int)> _onThemeChanged;
    int _currentThemeId = 0;
};

}  // namespace vellicor::presentation
