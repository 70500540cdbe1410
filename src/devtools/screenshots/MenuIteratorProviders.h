#pragma once

#include <filesystem>
#include <string>

// The picture writers of the MenuIterator.
namespace vellicor::devtools {

class IMenuIteratorProvider {
public:
    virtual ~IMenuIteratorProvider() = default;

    virtual void SetSaveScreens(bool on) = 0;
    virtual void SetGroupByLocale(bool on) = 0;  // a folder for each language, not for each screen
    virtual void PrepareFullScreenSet() = 0;
    virtual void OnStartLocale(const std::string& locale) = 0;
    virtual void OnScreenChanged(const std::string& screenName) = 0;
    virtual void OnFinished() = 0;
    virtual bool ShouldAutoStart() const = 0;
};

// Writes a run into the working directory, as "Screen Cast DAY/TIME/NUMBER. SCREEN/LANGUAGE - SCREEN.jpg".
class MenuIteratorMock : public IMenuIteratorProvider {
public:
    int OverallScreens() const { return _overallScreens; }  // in the current language

    void SetSaveScreens(bool on) override { _saveScreens = on; }
    void SetGroupByLocale(bool on) override { _groupByLocale = on; }
    void PrepareFullScreenSet() override;
    virtual std::filesystem::path PathToSave() const { return "."; }
    void OnStartLocale(const std::string& locale) override;
    void OnScreenChanged(const std::string& screenName) override;
    void OnFinished() override;
    bool ShouldAutoStart() const override { return false; }

private:
    std::string Summary() const;
    void ArchiveScreencasterResult() const;

    int _overallScreens = 0;
    std::string _screencastName, _currLocale;
    bool _saveScreens = true, _groupByLocale = false;
};

// Writes a run among the game's data.
class MenuIteratorAndroid : public MenuIteratorMock {
public:
    std::filesystem::path PathToSave() const override;
};

}  // namespace vellicor::devtools
