/*
 * Keeps the index of the current theme in memory and in a small file, and reports a change through
 * a callback. Load first tries to take over the value from the older storage, which happens only
 * while there is no file yet, and otherwise reads the file. A failure to read, convert or write is
 * caught and sent as an analytics event, so the caller goes on with the index in memory.
 */
#include "presentation/themes/ThemesDataController.h"

#include <filesystem>
#include <optional>

#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "platform/analytics/ShortText.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::presentation {

namespace {

constexpr const char* ModuleShortName = "themes";
constexpr const char* ModuleVersion = "1.3.1";
// The key under which the older data are looked up; with another one they would no longer be
// found.
constexpr const char* LegacyKey = "ThemeManager.Data";

// What older versions stored.
struct ThemeManagerData {
    std::string ThemeName;
    int CurrentTheme = 0;
    bool IsLocked = false;

    static void Describe(auto& fields) {
        fields.template Class<ThemeManagerData>();
        fields("ThemeName", &ThemeManagerData::ThemeName, Public);
        fields("CurrentTheme", &ThemeManagerData::CurrentTheme, Public);
        fields("IsLocked", &ThemeManagerData::IsLocked, Public);
    }
};

void SendGameHandledException(const std::string& source, platform::HandledExceptionReason reason,
                              const std::string& subject, const std::string& message) {
    // A reference, so that the parameters added further down go on the same event.
    auto& event = platform::TalvenorAnalytics::Create("game_handled_exception")
                      .AddParam("module_ver", ModuleVersion)
                      .AddParam("module", ModuleShortName)
                      .AddParam("version", ModuleVersion)
                      .AddParam("source", source)
                      .AddParam("reason", EnumName(reason));
    // Empty texts are left out of the event; Load, for one, passes no subject.
    if (!subject.empty()) event.AddParam("object", subject);
    if (!message.empty()) event.AddParam("message", platform::StartOfText(message));
    event.Send(false, "SendGameHandledException");
}

using Reason = platform::HandledExceptionReason;

}  // namespace

// FileSavePath is built from SaveDirectoryPath. Members are initialised in the order of their
// declaration, so the directory has to stay declared before the file.
ThemesDataController::ThemesDataController(std::function<void(int)> onThemeChanged)
    : SaveDirectoryPath(ApplicationUtils::OpsSaveDirectory() + "/com.talvenor.themes"),
      FileSavePath(SaveDirectoryPath + "/themes"),
      _onThemeChanged(std::move(onThemeChanged)) {}

void ThemesDataController::SetCurrentTheme(int theme) {
    if (theme == _currentThemeId) return;
    _currentThemeId = theme;
    Save();
    // Runs after the index is set and even if saving failed. It is called without a check, so the
    // constructor must be given a function that is not empty.
    _onThemeChanged(theme);
}

void ThemesDataController::Load(IDataProvider* migrationDataProvider) {
    std::error_code error;  // what can't be reached is as good as absent
    // After a migration the index is already in memory, so the file that was just written is not
    // read back. Without a regular file the index stays as it is.
    if (TryMigrate(migrationDataProvider) || !std::filesystem::is_regular_file(FileSavePath, error)) return;
    std::vector<uint8_t> bytes;
    try {
        bytes = ReadWholeFile(FileSavePath);
    } catch (const std::exception& error) {
        SendGameHandledException(SaveDirectoryPath, Reason::read_exception, {},
                                 std::string("Load: read exception") + error.what());
        return;
    }
    std::string problem;
    // The index is assigned after the last check, so bytes that are refused leave it unchanged.
    if (!TryFromBytes(bytes, problem)) {
        SendGameHandledException(SaveDirectoryPath, Reason::converting_exception, {},
                                 "Load: parse from bytes error:" + problem);
    }
}

bool ThemesDataController::TryMigrate(IDataProvider* migrationDataProvider) {
    std::error_code error;
    // When it can't be told whether the file exists, there is no migration either, so that an old
    // value does not replace a newer file.
    if (!migrationDataProvider || std::filesystem::exists(FileSavePath, error) || error) return false;
    try {
        auto stored = migrationDataProvider->GetValue<std::optional<ThemeManagerData>>(LegacyKey);
        if (!stored) return false;
        // Of the old data only the index is carried over.
        _currentThemeId = stored->CurrentTheme;
        // Writing the file is also what keeps the migration from running again at the next start.
        Save();
        return true;
    } catch (const std::exception& error) {
        SendGameHandledException(Demangled(typeid(*migrationDataProvider).name()), Reason::converting_exception,
                                 LegacyKey, std::string("Migrate:") + error.what());
        return false;
    }
}

// Creating the directory and writing the file are caught separately, so that the report tells
// which step failed. A directory that is there already is no error.
void ThemesDataController::Save() {
    try {
        std::filesystem::create_directories(SaveDirectoryPath);
    } catch (const std::exception& error) {
        SendGameHandledException(SaveDirectoryPath, Reason::write_exception, {},
                                 std::string("Save: Create directory exception") + error.what());
        return;
    }
    try {
        WriteWholeFile(FileSavePath, GetBytes());
    } catch (const std::exception& error) {
        SendGameHandledException(FileSavePath, Reason::write_exception, {},
                                 std::string("Save: WriteAllBytes exception") + error.what());
    }
}

std::vector<uint8_t> ThemesDataController::GetBytes() const {
    // Unsigned, so that the shifts below simply pick the bytes. Index 258 becomes 2, 1, 0, 0.
    auto value = static_cast<uint32_t>(_currentThemeId);
    std::vector<uint8_t> bytes;
    for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<uint8_t>(value >> shift));
    return bytes;
}

bool ThemesDataController::TryFromBytes(std::span<const uint8_t> bytes, std::string& errorMessage) {
    // Four bytes are needed; further ones are ignored.
    if (bytes.size() < sizeof(int32_t)) {
        errorMessage = "bytes array is too small. len: " + std::to_string(bytes.size());
        return false;
    }
    uint32_t value = 0;
    // Each byte is widened before the shift, as a plain int could overflow in the top byte. The
    // bytes 2, 1, 0, 0 give 2 + 256 = 258.
    for (size_t i = 0; i < sizeof value; ++i) value |= static_cast<uint32_t>(bytes[i]) << (8 * i);
    auto theme = static_cast<int32_t>(value);
    // Four bytes of 255 give -1, which can't be the index of a theme.
    if (theme < 0) {
        errorMessage = "from bytes have wrong value: " + std::to_string(theme);
        return false;
    }
    _currentThemeId = theme;
    return true;
}

}  // namespace vellicor::presentation
