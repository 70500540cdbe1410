#pragma once

#include <optional>

#include "engine/Routine.h"
#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "ui/controls/CountdownFormatter.h"

namespace vellicor::engine {
class Text;
}
namespace vellicor::presentation {
class ILocalizationFiles;
class LocalizationControllerBase;
}  // namespace vellicor::presentation

namespace vellicor::tournaments {

// The module's texts. The game's own come first; the current bundle supplies the keys that the game lacks.
class TournamentsLocalizationController : public TournamentsSubControllerBase {
public:
    explicit TournamentsLocalizationController(TournamentsController& controller);

    bool IsArabic() const;
    // Returns an empty text for an unknown key. `withFix` applies Fix.
    std::string GetTranslation(const std::string& key, bool withFix) const;
    // Returns the text of a key if it has a place for each argument. If not, it reports that and returns nullopt.
    std::optional<std::string> FindMask(const std::string& key, int argsCount, const std::string& source) const;
    // Puts Arabic into the order in which it is seen, with its digits as they are. Other languages stay unchanged.
    std::string Fix(const std::string& text) const;
    std::string FormatTime(TimeSpan dt) { return _formatter.FormatTime(dt); }  // "1d 05h"; empty if negative

    void AddProvider(std::shared_ptr<presentation::ILocalizationFiles> localizationFiles);
    void TryRemoveProvider();

    // Shows the label and writes the time left into it once a second, until that is zero or the label is destroyed.
    // `targetTime` is in Unix seconds on the server's clock.
    Routine TimerRoutine(int64_t targetTime, Ref<Text> targetText);

private:
    void RefreshFormatter() { _formatter.Reset(); }

    Ref<presentation::LocalizationControllerBase> _localization;
    ui::CountdownFormatter _formatter;
};

}  // namespace vellicor::tournaments
