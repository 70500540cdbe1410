#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

// The picture writers of a ScreenCaster.
namespace vellicor::devtools {

// A run has a folder for each language, a folder for each screen, or one flat folder.
enum class ScreenCasterGroupByMode : int32_t { LocaleGroupBy = 0, ScreenGroupBy = 1, NoneGroupBy = 2 };

class IIteratorProvider {
public:
    virtual ~IIteratorProvider() = default;

    ScreenCasterGroupByMode Mode = ScreenCasterGroupByMode::LocaleGroupBy;

    virtual void PrepareFullScreenSet() = 0;
    virtual void OnStartLocale(const std::string& locale) = 0;
    virtual void OnScreenChanged(const std::string& screenName) = 0;
    virtual void OnFinished() = 0;
};

// Writes a run into the working directory.
class IteratorMock : public IIteratorProvider {
public:
    void PrepareFullScreenSet() override;
    void OnStartLocale(const std::string& locale) override;
    void OnScreenChanged(const std::string& screenName) override;
    void OnFinished() override { ArchiveScreencasterResult(); }
    virtual std::filesystem::path PathToSave() const { return "."; }

private:
    std::string NextPicturePath(const std::string& name);  // inside the run's folder
    void ArchiveScreencasterResult() const;

    std::string _screencastName, _currLocale;
    int _overallScreensNumberLocale = 0, _noneGroupIndex = 0;
    std::map<std::string, int> _screenNamesWithIndexes;
};

// Writes a run among the game's data.
class IteratorAndroid : public IteratorMock {
public:
    std::filesystem::path PathToSave() const override;
};

}  // namespace vellicor::devtools
