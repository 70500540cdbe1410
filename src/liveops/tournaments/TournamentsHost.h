#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "ui/cards/WidgetSelectionHelper.h"

namespace vellicor::engine {
class Rectangle;
class Sprite;
class Template;
}  // namespace vellicor::engine
namespace vellicor::awards {
class AwardsManager;
}
namespace vellicor::core {
class IDataProvider;
}
namespace vellicor::engagement {
class IGradualController;
class IModifierController;
}  // namespace vellicor::engagement
namespace vellicor::net {
class IWebRequestProvider;
class ResourcesProvider;
}  // namespace vellicor::net
namespace vellicor::platform {
class IConfigController;
class IJexoAbController;
class IJexoAppController;
class IJexoZendesk;
}  // namespace vellicor::platform
namespace vellicor::storage {
class LocalStorage;
}
namespace vellicor::ui {
class IWindowsManager;
class IWindowTransition;
}  // namespace vellicor::ui

// What the tournaments need of the game that hosts them.
namespace vellicor::tournaments {

struct TournamentsEventProgress;

class ITournamentsAppStateSender : public Object {
public:
    Event<int> OnLevelCompleted;  // with the points, for each level that counts

    virtual int ScoreGroup() = 0;  // -1 if the host has none
    virtual void PlayLevelRequested(Rectangle* button) = 0;
};

enum class TournamentsRequestedPopupType { CalibrationPassed, EventEnded, Promo, GradualLaunchLocked };

class ITournamentsUiAdapter : public Object {
public:
    virtual Ref<ui::IWindowsManager> GetWindowsManager() = 0;  // while it is null, the module shows nothing

    // The host answers with TournamentsController::TryShowPendingPopUp, at a moment of its choice.
    virtual void RequestShowPopUp(TournamentsRequestedPopupType type) = 0;
    virtual void CancelRequestShowPopup() = 0;

    virtual void OnLeaderboardsOpened() = 0;
    virtual void OnLeaderboardsClosed() = 0;
    virtual void OpenStartScreen() = 0;
    virtual void ReturnToWinScreen(std::shared_ptr<ui::IWindowTransition> transition) = 0;
};

enum class TournamnetsSoundPlacement { click };

class ITournamentsSoundsAdapter : public Object {
public:
    virtual void SoundRequested(TournamnetsSoundPlacement placement) = 0;
};

// The avatars belong to the host, which lends their pictures to the leaderboards.
class IPlayerAvatarController : public Object {
public:
    using OnAvatar = std::function<void(bool success, const std::shared_ptr<Sprite>&)>;

    virtual bool AreAvatarsEnabled() = 0;
    virtual bool AreSpecialAvatarsEnabled() = 0;
    virtual std::shared_ptr<Template> AvatarViewTemplate() = 0;
    virtual std::shared_ptr<Sprite> DefaultAvatarSprite() = 0;
    virtual void LoadAvatar(uint32_t avatarId, OnAvatar callback) = 0;
    virtual void LoadAvatar(const std::string& userName, bool isPlayer, uint32_t avatarId, OnAvatar callback) = 0;
    virtual int GetUserStage(const std::string& userName, bool isPlayer) = 0;
    virtual void ReleaseAvatar(const std::shared_ptr<Sprite>& sprite) = 0;
    virtual void CacheAvatars(const std::vector<uint32_t>& cachedAvatars) = 0;
    virtual void ClaimAvatar(uint32_t avatarId, const std::string& source) = 0;
    virtual void SetAvatar(uint32_t avatarId) = 0;
};

// Returns the progress that an older version kept for a tournament, or null.
using GetLegacyProgress = std::function<std::shared_ptr<TournamentsEventProgress>(const std::string& tournamentId)>;

enum class TournamentPromoPopupShowMode { Disabled, FirstEventOnly, EveryEvent };

// Everything that the host hands to the module. The host keeps the services alive.
struct TournamentsInitializationData {
    Ref<ITournamentsAppStateSender> AppStateSender;
    Ref<ITournamentsUiAdapter> UiAdapter;
    Ref<ITournamentsSoundsAdapter> SoundsAdapter;
    Ref<core::IDataProvider> DataProvider;
    Ref<storage::LocalStorage> LocalStorage;
    Ref<net::IWebRequestProvider> RequestsProvider;
    bool EnabledAutorotation = false;  // whether the leaderboards may lock and unlock the screen's orientation
    Ref<platform::IJexoAbController> AbController;
    Ref<net::ResourcesProvider> ResourcesProvider;
    Ref<awards::AwardsManager> AwardsManager;
    Ref<platform::IJexoAppController> AppController;
    Ref<platform::IConfigController> ConfigController;
    Ref<platform::IJexoZendesk> Zendesk;

    // The rest is optional.
    Ref<IPlayerAvatarController> PlayerAvatarController;
    GetLegacyProgress LegacyProgressGetter;
    std::optional<ui::cards::JexoWidgetSetup> WidgetSetup;  // without it the win screen gets no card and no wallet
    Ref<engagement::IGradualController> GradualController;
    Ref<engagement::IModifierController> ModifierController;
    std::string BannerType;  // empty for the bundle's default banner
    TournamentPromoPopupShowMode PromoPopupShowMode = TournamentPromoPopupShowMode::Disabled;

    void CheckRequired() const;  // throws std::invalid_argument with the name of the first missing service
};

}  // namespace vellicor::tournaments
