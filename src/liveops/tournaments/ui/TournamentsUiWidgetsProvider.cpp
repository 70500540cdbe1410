/*
 * Turns the current tournament into what the win screen draws: a promo, progress or locked card,
 * and a wallet with the points just earned. The lock picks a card's look, a shared builder adds
 * the timer and analytics, and callbacks stored in the data lead back here. A show or click reads
 * the tournament afresh, so it may meet another state than the one the card was built from.
 * Collecting the wallet's reward saves an extra score and then tries a request to the server.
 */
#include "liveops/tournaments/ui/TournamentsUiWidgetsProvider.h"

#include "core/extensions/TextMask.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/model/TournamentsModifiersApplier.h"
#include "liveops/tournaments/server/SavedExtraScoresProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/GradualView.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "liveops/tournaments/ui/ScreenTexts.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "liveops/tournaments/widgets/TournamentsWidgetContentData.h"

namespace vellicor::tournaments {

namespace cards = ui::cards;

namespace {

// The first match wins: a finished tournament is still reported as no_internet while the device is
// offline, and calibration matters only for one that is online and unfinished.
TournamentStateAnalytics GetTournamentAnalyticsState(const TournamentEvent& tournament) {
    if (!ApplicationUtils::IsInternetConnection()) return TournamentStateAnalytics::no_internet;
    if (tournament.IsFinished) return TournamentStateAnalytics::time_out;
    return tournament.IsCalibrated() ? TournamentStateAnalytics::active : TournamentStateAnalytics::calibraion;
}

// Fills the mask's two places with the count reached and the target: a target of 20 with the
// slider at 0.35 gives 7 and 20. Without a mask the plain translation is shown.
std::string GetLockedText(const TournamentsLocalizationController& texts, const GradualView& gradual,
                          float sliderValue) {
    const std::string key = "tournaments_widget_levels_mask";
    const auto mask = texts.FindMask(key, 2, "TournamentsUiWidgetsProvider");
    if (!mask) return texts.GetTranslation(key, false);
    const uint32_t target = gradual.Condition().TargetValue;
    return FixWithLocalDigits(FillMask(*mask, RoundToInt(static_cast<float>(target) * sliderValue), target));
}

// Returns a getter of two colours that only the tournament's own theme has.
std::function<cards::ColorPair()> LockedColors(std::shared_ptr<TournamentsThemesController> themes, const char* first,
                                               const char* second, cards::ColorPair otherwise) {
    // The theme is asked when the getter is called, and each colour falls back on its own. The two
    // names are captured as pointers, so they must outlive the getter, as string literals do.
    return [=] {
        const std::string prefix = "tn_widget_locked_";
        return cards::ColorPair(themes->GetColor(prefix + first, false).value_or(otherwise.first),
                                themes->GetColor(prefix + second, false).value_or(otherwise.second));
    };
}

}  // namespace

// ---- Cards ----

bool TournamentsUiWidgetsProvider::CanShowOnWinScreen() const {
    return Controller.UiController->CanShowUi() && Controller.EventController->HasActiveAndVisibleTournament() &&
           Data.WidgetSetup;
}

TournamentsUiWidgetsProvider::Card TournamentsUiWidgetsProvider::GetWinScreenWidget(int gameMode) {
    using Kind = cards::WidgetSelectionHelper::WidgetType;
    if (!CanShowOnWinScreen()) return nullptr;
    const auto current = Controller.CurrentTournament();
    // Points from calibration count as well, so a player who is still being calibrated can have
    // progress.
    const bool hasProgress = current->GetCalibratedScore() > 0 || current->GetCalibrationScoreForOneLeaderboard() != 0;
    const Kind kind = cards::WidgetSelectionHelper::GetWidgetType(&*Data.WidgetSetup, gameMode, hasProgress,
                                                                  GetLock() != PromoType::DefaultPromo);
    const Card card = kind == Kind::Progress ? GetProgressWidgetDataPair(gameMode)
                      : kind == Kind::Promo  ? GetPromoWidgetDataPair(gameMode)
                      : kind == Kind::Locked ? GetLockedWidgetDataPair(gameMode)
                                             : nullptr;
    if (!card) return nullptr;
    // The second value is a length, not an end: a start of 1000 and a finish of 4600 give 1000 and
    // 3600.
    card->Data->AdditionalData = {static_cast<uint32_t>(current->StartDate),
                                  static_cast<uint32_t>(current->FinishDate - current->StartDate), kind};
    return card;
}

// Locked is tested first, so an unlock can be due only when the lock no longer holds. The answer
// is worked out on each call and can change between calls.
cards::JexoPromoWidgetType TournamentsUiWidgetsProvider::GetLock() const {
    const GradualView gradual(Controller);
    if (gradual.IsLocked()) return PromoType::Locked;
    return gradual.IsCardUnlockDue() ? PromoType::UnlockAnimation : PromoType::DefaultPromo;
}

TournamentsUiWidgetsProvider::Card TournamentsUiWidgetsProvider::GetPromoWidgetDataPair(int gameMode) {
    if (!Controller.CurrentTournament()) return nullptr;
    const auto button = CreateButton(TournamentWidgetType::promo);
    button->Text = Controller.LocalizationController->GetTranslation("tournaments_promo_widget_button", true);
    button->Ui = {true, [] {
                      return cards::ColorPair(AppThemeColor(TournamentsThemeColorsKey::tn_widget_button_background),
                                              AppThemeColor(TournamentsThemeColorsKey::tn_widget_button_text));
                  }};
    const TournamentsSettings& settings = Controller.Settings();
    // Without a promo asset the content is null and CreateCard returns no card. A due unlock is
    // still reported as promo.
    return CreateCard(settings.BaseWidgetTemplate.Get(),
                      {settings.PromoWidgetContentTemplate.Get(), CreatePromoContentData(GetLock())}, button, gameMode,
                      GetLock() == PromoType::Locked ? TournamentWidgetType::locked : TournamentWidgetType::promo);
}

// A bundle without a promo asset has no look for the lock, so it has no card until the tournament is unlocked.
TournamentsUiWidgetsProvider::Card TournamentsUiWidgetsProvider::GetProgressWidgetDataPair(int gameMode) {
    const auto current = Controller.CurrentTournament();
    if (!current) return nullptr;
    const TournamentsSettings& settings = Controller.Settings();
    const auto content = std::make_shared<TournamentsWidgetContentData>(current->WidgetId);
    content->Icon =
        Controller.UiController->Resources().LoadPromoWidgetSprite(Controller.LocalizationController->IsArabic());
    // The widget builds its lock only if PromoData is set, so an unlocked tournament leaves it
    // empty. A lock, or an unlock still to be played, needs both the data and the prefab.
    if (GetLock() != PromoType::DefaultPromo) {
        content->PromoData = CreatePromoContentData(GetLock());
        content->LockedStateContent = settings.LockedWidgetContent.Get();
        if (!content->PromoData || !content->LockedStateContent) return nullptr;
        content->PromoData->GetContentTextColors =
            LockedColors(Controller.ThemesController, "title", "text", content->PromoData->GetTextColors());
    }
    return CreateCard(settings.ProgressWidgetTemplate.Get(), {settings.ProgressWidgetContentTemplate.Get(), content},
                      CreateButton(TournamentWidgetType::progress), gameMode,
                      GetLock() == PromoType::Locked ? TournamentWidgetType::locked : TournamentWidgetType::progress);
}

TournamentsUiWidgetsProvider::Card TournamentsUiWidgetsProvider::GetLockedWidgetDataPair(int gameMode) {
    const auto current = Controller.CurrentTournament();
    if (!current) return nullptr;
    // The choice follows the tournament's flag, not GetLock, and has no DefaultPromo outcome, so
    // content that exists carries the lock's data. The card has no button and is reported as
    // locked even when it plays the unlock.
    const bool isPassed = current->Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed);
    const auto content = CreatePromoContentData(isPassed ? PromoType::UnlockAnimation : PromoType::Locked);
    const TournamentsSettings& settings = Controller.Settings();
    return CreateCard(settings.BaseWidgetTemplate.Get(), {settings.LockedWidgetContent.Get(), content}, nullptr,
                      gameMode, TournamentWidgetType::locked);
}

TournamentsUiWidgetsProvider::Card TournamentsUiWidgetsProvider::CreateCard(
    std::shared_ptr<Template> frame, cards::JexoWidgetContentDataPair content,
    std::shared_ptr<cards::JexoWidgetButtonData> button, int gameMode, TournamentWidgetType type) {
    // Callers may pass templates untested, since a missing one ends here as a missing card. The
    // tournament they must have tested: it is dereferenced below.
    if (!frame || !content.ContentPrefab || !content.Data) return nullptr;
    const auto current = Controller.CurrentTournament();

    // A card counts down on the device's clock, which may be wrong.
    const auto timer = std::make_shared<cards::JexoWidgetTimerData>();
    // The end is shifted by how far the device runs ahead. With the device at 1060 and the server
    // at 1000 the shift is 60, so a finish of 5000 becomes 5060, which the device reaches just as
    // the server reaches 5000. A slow device gives a negative shift.
    const int64_t deviceAhead =
        TimeStampController::DeviceTimeStamp() - Controller.TimeStampController->ServerTimeStamp();
    timer->EndDate = ConvertFromUnixTimestamp(current->FinishDate + deviceAhead);

    const auto analytics = std::make_shared<cards::JexoWidgetAnalyticsData>();
    analytics->GameMode = gameMode;
    analytics->WidgetShow = WhileAlive(this, [this, type](CardData& card) { OnWidgetShow(card, type); });

    const auto data = std::make_shared<cards::JexoBaseWidgetData>(current->WidgetId, std::move(content), timer,
                                                                  std::move(button), analytics);
    return std::make_shared<cards::JexoWidgetDataPair>(cards::JexoWidgetDataPair{std::move(frame), data});
}

std::shared_ptr<cards::JexoWidgetButtonData> TournamentsUiWidgetsProvider::CreateButton(TournamentWidgetType type) {
    const auto button = std::make_shared<cards::JexoWidgetButtonData>();
    button->Click = WhileAlive(this, [this, type](CardData& card) { OnWidgetClick(card, type); });
    return button;
}

// Returns null without a bundle or its promo asset, which callers have to expect. The tournament
// must exist, as its WidgetId is read without a test.
std::shared_ptr<cards::JexoPromoWidgetContentData> TournamentsUiWidgetsProvider::CreatePromoContentData(
    PromoType type) const {
    constexpr float ContentHeight = 66;
    const auto bundle = Controller.UiController->Bundle();
    if (!bundle || !bundle->PromoWidgetScriptable) return nullptr;
    const TournamentsPromoWidgetScriptable& look = *bundle->PromoWidgetScriptable;
    const TournamentsLocalizationController& texts = *Controller.LocalizationController;

    const auto content = std::make_shared<cards::JexoPromoWidgetContentData>(Controller.CurrentTournament()->WidgetId,
                                                                             ContentHeight, false);
    content->Title = texts.GetTranslation("tournaments_promo_widget_title", true);
    content->Text = texts.GetTranslation("tournaments_promo_widget_description", true);
    content->TitleColor = look.TitleColor;
    content->TextColor = look.TextColor;
    content->Sprite = Controller.UiController->Resources().LoadPromoWidgetSprite(texts.IsArabic());
    content->Background = look.Background;
    content->Type = type;
    if (type != PromoType::DefaultPromo) {
        content->LockedStateData = CreateLockedStateContentData(type == PromoType::UnlockAnimation);
    }
    return content;
}

std::shared_ptr<cards::JexoPromoWidgetLockedStateContentData>
TournamentsUiWidgetsProvider::CreateLockedStateContentData(bool isUnlockAnimation) const {
    const GradualView gradual(Controller);
    const auto lock = std::make_shared<cards::JexoPromoWidgetLockedStateContentData>();
    // The slider runs from the value last shown to the current one, both as fractions of the
    // target; GetLockedText multiplies by the target to get the count back.
    lock->StartSliderValue = gradual.FractionOf(gradual.ShownValue());
    lock->FinalSliderValue = gradual.FractionOf(gradual.Condition().CurrentValue);
    // The marks are made when this callback runs, not when the card is built, so a card that is
    // not animated leaves them as they were. The view is captured by value because the callback
    // outlives this method.
    lock->OnAnimate = [gradual, isUnlockAnimation] {
        if (isUnlockAnimation) gradual.MarkUnlockShown(false);
        gradual.MarkValueShown();
    };
    lock->LockedTitle = Controller.LocalizationController->GetTranslation(gradual.TextKey("widget_text"), true);
    lock->GetLockedText = [gradual, texts = Controller.LocalizationController](float sliderValue) {
        return GetLockedText(*texts, gradual, sliderValue);
    };
    lock->GetLockerColors =
        LockedColors(Controller.ThemesController, "locker_icon", "locker_bg", lock->GetLockerIconColors());
    lock->GetSliderColors =
        LockedColors(Controller.ThemesController, "slider_back", "slider_fill", lock->GetLockerStateSliderColors());
    return lock;
}

// ---- Shows and clicks ----

// Returns null also for a calibrated tournament without leaderboards, whose card has nothing to report or to open.
std::shared_ptr<TournamentEvent> TournamentsUiWidgetsProvider::TournamentToReport() const {
    const auto current = Controller.CurrentTournament();
    return current && (!current->IsCalibrated() || current->HasLeaderboards()) ? current : nullptr;
}

void TournamentsUiWidgetsProvider::OnWidgetShow(const CardData& data, TournamentWidgetType type) const {
    const auto current = TournamentToReport();
    if (!current) return;
    const auto [sum, best] = current->GetPlaces();
    TournamentsAnalytics::WidgetShow(current->Name, sum, best, GetTournamentAnalyticsState(*current), type,
                                     data.AnalyticsData->WidgetPosition);
}

void TournamentsUiWidgetsProvider::OnWidgetClick(const CardData& data, TournamentWidgetType type) {
    // A click under the lock has no sound, report or screen. The lock is read now, so a card with
    // a button that was built under it answers once it is gone.
    if (!Controller.CurrentTournament() || GetLock() == PromoType::Locked) return;
    // The sound is requested before the test for leaderboards, so it is asked for even when there
    // is nothing to open.
    if (type == TournamentWidgetType::progress) RequestClickSound();
    const auto current = TournamentToReport();
    if (!current) return;
    const auto [sum, best] = current->GetPlaces();
    TournamentsAnalytics::WidgetAction(current->Name, sum, best, GetTournamentAnalyticsState(*current), type,
                                       TournamentWidgetAction::open, data.AnalyticsData->WidgetPosition);
    Controller.UiController->OnWidgetClicked(type);
}

// ---- The wallet ----

std::shared_ptr<cards::JexoWalletDataPair> TournamentsUiWidgetsProvider::GetWallet() {
    if (!CanShowOnWinScreen()) return nullptr;
    // CanShowOnWinScreen has already tested WidgetSetup. Maintenance withdraws the rewarded offer
    // but leaves the wallet.
    return GetWalletWidgetDataPair(Data.WidgetSetup->EnableRewardedForWalletWidget &&
                                   !Controller.MaintenanceController->IsOnMaintenance());
}

std::shared_ptr<cards::JexoWalletDataPair> TournamentsUiWidgetsProvider::GetWalletWidgetDataPair(bool enableRewarded) {
    const auto current = Controller.CurrentTournament();
    if (!current || !current->IsCalibrated() || !current->HasLeaderboards() || !current->HasTotalScoreLeaderboard() ||
        GetLock() == PromoType::Locked) {
        return nullptr;
    }
    const auto earned = Controller.ModifiersApplier->GetLastEarnedScore();
    const SpecialIcon icon = Controller.UiController->GetSpecialIconSprite(true);
    const auto chip = Controller.Settings().WalletChipsTemplate.Get();
    const auto badge = Controller.Settings().RewardBadgeTemplate.Get();
    // A level that earned nothing gets no wallet, and neither does a special icon of type None,
    // which has no sprite.
    if (earned.Initial == 0 || earned.Modified == 0 || !icon.Sprite || !chip || !badge) return nullptr;

    const auto wallet = std::make_shared<cards::JexoWalletData>();
    wallet->JexoId = current->WidgetId;
    wallet->Icon = icon.Sprite;
    // The score is taken to hold this level's points already: 500 with 150 earned starts at 350. A
    // score of 100 would give -50, so it is held at 0.
    wallet->StartAmount = std::max(current->GetCalibratedScore() - earned.Modified, 0);
    // These are the points before modifiers, which travel apart in ModifiersData;
    // WalletCollectRewarded adds the two up again.
    wallet->Amount = earned.Initial;
    wallet->RewardedEnable = enableRewarded;
    wallet->ModifiersData = Controller.ModifiersApplier->GetWalletModifiersData();
    wallet->WalletCollectReward = WhileAlive(this, &TournamentsUiWidgetsProvider::WalletCollectRewarded);
    // The handle is tested because the wallet may outlive the provider; the answer is then -1.
    wallet->UpdateAmountRequest = [provider = Ref(this)](cards::JexoWalletData&) {
        return provider ? provider->UpdateAmountRequest() : -1;
    };
    return std::make_shared<cards::JexoWalletDataPair>(cards::JexoWalletDataPair{chip, badge, wallet});
}

// The level's own points are on their way already, so only the boost is added.
void TournamentsUiWidgetsProvider::WalletCollectRewarded(const cards::JexoWalletData& wallet) {
    int score = wallet.Amount;
    for (const cards::JexoWalletModifierData& modifier : wallet.ModifiersData) score += modifier.Amount;
    if (!Controller.CurrentTournament() || score == 0) return;
    // An Amount of 100 with modifiers of 20 and 30 gives a score of 150, and a multiplier of 1.5
    // makes the extra 75. Fractions round up, so a score of 15 gives 8.
    const auto extra = static_cast<int>(std::ceil((wallet.RewardedMultiplier - 1) * static_cast<float>(score)));
    // The extra is saved first, so it is in place by the time the request is tried.
    Controller.ExtraScoresProvider->SaveExtraScore(extra, score);
    Controller.BackendController->TrySendRequestToServer(RequestReason::empty);
}

int TournamentsUiWidgetsProvider::UpdateAmountRequest() {
    // Without a tournament the last amount read is returned again, or 0 if there was none, so the
    // number does not drop when the tournament goes away.
    if (const auto current = Controller.CurrentTournament()) _lastWalletAmount = current->GetCalibratedScore();
    return _lastWalletAmount;
}

}  // namespace vellicor::tournaments
