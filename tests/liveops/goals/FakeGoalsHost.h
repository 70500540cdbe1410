/*
 * Plays the game's part towards the goals module behind four of its interfaces. Requests are noted
 * as short texts in one list, which a test takes and compares, while the answers come from public
 * fields that a test may change beforehand. A requested level is announced as started at once, and
 * game events are passed straight on to the module.
 */
#pragma once

#include <fmt/format.h>

#include <set>

#include "liveops/goals/rewards/TodaysGoalsRewards.h"
#include "liveops/goals/uidata/TodaysGoalsPopupData.h"

namespace vellicor::goals {

// A game that hosts the goals, gives coins and hints as rewards, and notes what it is asked to do.
struct FakeGoalsHost : Object,
                       ITodaysGoalsAppStateSender,
                       ITodaysGoalsChecker,
                       ITodaysGoalsUiAdapter,
                       ITodaysGoalsRewardsAdapter {
    int CompletedLevels = 100, Multiplier = 3;
    // Goals named here are refused whatever target is asked about, since the target is ignored.
    std::set<std::string> UnavailableGoals;
    std::set<std::string> KnownItems = {"coins", "hint"};

    std::vector<std::string> Asked;  // "level 401", "popup tg_no_internet", "credit 50 coins x1"
    std::string LastPackId;
    std::shared_ptr<TodaysGoalsRewardPopupData> RewardPopup;
    // Taking leaves the list empty, so the next comparison sees only what was asked after this
    // one.
    std::vector<std::string> TakeAsked() { return std::exchange(Asked, {}); }

    int LevelsComplete() override { return CompletedLevels; }
    void RequestLevelStart(const std::string& levelId, const std::string& packId, float) override {
        Asked.push_back("level " + levelId);
        LastPackId = packId;
        // The start is announced before the request returns, so a caller finds the level already
        // started.
        LevelStarted(levelId, "default");
    }
    void RequestErrorPopup(const std::shared_ptr<TodaysGoalsPopupData>& popup) override {
        Asked.push_back("popup " + popup->ScreenId);
    }
    void RequestWhatsNewPopup() override { Asked.push_back("what's new"); }
    std::vector<std::string> GetClientGoalsForDebugMenu() override { return {}; }
    void OnEventHandled(const std::string& id, int value) override { EventHandled(id, value); }
    int SecretLevelsPerDayCount() override { return 1; }
    int GetSecretLevelTicketsCount() override { return 0; }
    int CompletedSecretLevelsCountForToday(float) override { return 0; }
    void RequestClickSound() override {}

    bool IsGoalAvailable(const std::string& id, int) override { return !UnavailableGoals.contains(id); }
    void RequestShowGameBanner() override { Asked.push_back("banner"); }

    // Keeps the popup itself and notes nothing in Asked, so a test looks at RewardPopup.
    void RequestOpenRewardPopup(const std::shared_ptr<TodaysGoalsRewardPopupData>& data) override {
        RewardPopup = data;
    }
    std::string GetCurrentScreenId() override { return "gallery"; }
    int GetMultiplier() override { return Multiplier; }
    bool CanItemBeShown(const std::string& name) override { return KnownItems.contains(name); }
    bool CanItemBeMultiplied(const std::string&) override { return true; }
    void CollectRewards(const std::vector<InGameRewardItem>& items, int multiplier) override {
        // The multiplier is noted beside the count, not applied to it: 50 coins at 3 read "credit
        // 50 coins x3".
        for (const auto& item : items)
            Asked.push_back(fmt::format("credit {} {} x{}", item.Count, item.Name, multiplier));
    }
    void ShowMultiplyAd(const std::string& name) override { Asked.push_back("advert " + name); }
    void ShowMultiplyAllAd() override { Asked.push_back("advert for all"); }
};

}  // namespace vellicor::goals
