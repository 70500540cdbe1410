/*
 * Reads and writes the player's chosen name in the module's common persistent data, and tells
 * subscribers when it changes.
 */
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"

#include "core/extensions/TextExtensions.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

TournamentsNicknameProvider::TournamentsNicknameProvider(TournamentsController& controller,
                                                         std::shared_ptr<CommonPersistentDataWrapper> persistentData,
                                                         bool isEnabled)
    : TournamentsSubControllerBase(controller),
      _persistentDataWrapper(std::move(persistentData)),
      _isEnabled(isEnabled) {}

std::optional<std::string> TournamentsNicknameProvider::TryGetNickname() const {
    const std::string& nickname = _persistentDataWrapper->Data()->UserNickname;
    // A name of nothing but blanks counts as no name. Trimming serves only this test: a name such
    // as " Ann " is returned with its blanks.
    return core::Trim(nickname).empty() ? std::nullopt : std::optional(nickname);
}

void TournamentsNicknameProvider::SaveNickname(const std::string& value) {
    // The exchange stores the new name and compares the old one with it. Saving the same name
    // again neither writes the file nor raises the event.
    if (std::exchange(_persistentDataWrapper->Data()->UserNickname, value) == value) return;
    _persistentDataWrapper->Write();
    // Raised after the write, so subscribers that read the name get the new one.
    Changed();
}

void TournamentsNicknameProvider::OnChangeNicknameButtonClicked() {
    Controller.UiController->OpenChangeNicknamePopup();
}

}  // namespace vellicor::tournaments
