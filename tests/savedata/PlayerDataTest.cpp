/*
 * Checks the player's counters and settings, the taking over of a record from another device, and
 * the answers of the help desk. Each test changes PlayerData and then looks at listeners, at the
 * stored records, or at a player read anew by Restart. Received builds the record another device
 * would send, with its hints and its total.
 */
#include <thread>

#include "savedata/player/PlayerData.h"
#include "savedata/player/PlayerDataController.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct PlayerDataTest : SaveDataTest {
    std::shared_ptr<SyncPlayerDataContainer> Received(int hints, int total) {
        auto received = std::make_shared<SyncPlayerDataContainer>();
        received->SyncPlayerData = std::make_shared<SyncPlayerDataModel>();
        received->SyncPlayerData->HintsCount = hints;
        received->SyncPlayerData->TotalCompletedLevelsCount = total;
        return received;
    }
};

TEST_F(PlayerDataTest, CountsLevelsThatAreCompletedForTheFirstTime) {
    // The first notice finds 0 here, so the total is announced before CompletedLevelsCount has
    // been raised.
    Ids seen;  // CompletedLevelsCount as listeners find it
    Player->TotalCompletedLevelsCountChanged.AddCall(Player.get(),
                                                     [&] { seen.push_back(Player->CompletedLevelsCount()); });
    // Just the call with both flags true raises CompletedLevelsCount, while the total grows by two
    // over the three calls.
    Player->CompleteLevel(true, true, 1);
    Player->CompleteLevel(false, true, 1);
    Player->CompleteLevel(true, false, 1);
    EXPECT_EQ(Player->CompletedLevelsCount(), 1);
    EXPECT_EQ(Player->TotalCompletedLevelsCount(), 2);
    EXPECT_THAT(seen, ElementsAre(0, 1));

    // Every record that is compared with the cloud's carries the total.
    EXPECT_EQ(Stored<SyncPlayerDataWrapper>()->SyncPlayerData->TotalCompletedLevelsCount, 2);
    EXPECT_EQ(Stored<LevelsDataWrapper>()->TotalCompletedLevelsCount, 2);
    EXPECT_EQ(Stored<AdditionalLevelsDataWrapper>()->TotalCompletedLevelsCount, 2);
    EXPECT_EQ(Stored<BoostersDataWrapper>()->TotalCompletedLevelsCount, 2);

    Player->LevelsData().SaveLevelData(std::make_shared<LevelDataModel>(5));
    Player->SetLastNotCompleteLevelIndex(3);
    Player->ResetCompletedLevelsCountAndLevelsData();
    Restart();
    // The sum is zero when all three are, as none of them goes below zero.
    EXPECT_EQ(Player->CompletedLevelsCount() + Player->TotalCompletedLevelsCount() + Player->LastPlayedLevelIndex(), 0);
    EXPECT_EQ(Player->InProgressLevelsCount(), 0);
}

TEST_F(PlayerDataTest, KeepsSettings) {
    EXPECT_FALSE(Player->IsSoundDisabled());
    EXPECT_TRUE(Player->IsVibrationEnabled());
    EXPECT_TRUE(Player->IsPieceOnReleaseValueUndefined());
    // Asking for defaults must not create a record.
    EXPECT_FALSE(IsStored<SyncPlayerDataWrapper>());

    int changes = 0;
    Player->PlaceOnReleaseStatusChanged.AddCall(Player.get(), [&] { ++changes; });
    // Switching off a setting that was undefined is a change, so listeners hear of it, and
    // afterwards it counts as chosen.
    Player->SetIsPieceOnReleaseEnabled(false);
    Player->SetIsSoundDisabled(true);
    Player->SetIsVibrationEnabled(false);
    Player->SetIsSyncProgressEnabled(true);
    Player->SetLevelsAttempts(4);
    EXPECT_EQ(changes, 1);
    Restart();
    EXPECT_TRUE(Player->IsSoundDisabled());
    EXPECT_FALSE(Player->IsVibrationEnabled());
    EXPECT_FALSE(Player->IsPieceOnReleaseEnabled());
    EXPECT_FALSE(Player->IsPieceOnReleaseValueUndefined());
    EXPECT_TRUE(Player->IsSyncProgressEnabled());
    EXPECT_EQ(Player->LevelsAttempts(), 4);
}

TEST_F(PlayerDataTest, TakesTheValuesOfAnotherDevice) {
    Player->SetBoosterValue(BoosterType::Hint, 2);
    // The five received hints are more than the player's two and are taken over. The record then
    // holds zero, so they can't be taken a second time.
    Player->UpdateSyncPlayerDataContainer(Received(5, 30));
    EXPECT_EQ(Player->TotalCompletedLevelsCount(), 30);
    EXPECT_EQ(Player->GetBoosterCount(BoosterType::Hint), 5);
    EXPECT_EQ(Stored<SyncPlayerDataWrapper>()->SyncPlayerData->HintsCount, 0);

    Player->SetBoosterValue(BoosterType::Hint, 7);
    // Here the player has seven, more than the five received, so the own count stays and the
    // record keeps its five.
    Player->UpdateSyncPlayerDataContainer(Received(5, 31));
    EXPECT_EQ(Player->GetBoosterCount(BoosterType::Hint), 7);
    EXPECT_EQ(Stored<SyncPlayerDataWrapper>()->SyncPlayerData->HintsCount, 5);
}

TEST_F(PlayerDataTest, RefusesARecordThatCouldNeverBeWritten) {
    ExpectLogged("A received record has no model");
    Player->CompleteLevel(true, true, 3);
    // The container has no SyncPlayerData. If it took the place of the good record, later changes
    // could not be written, so the old one stays in use: the next setting is saved along with the
    // total of 3.
    Player->UpdateSyncPlayerDataContainer(std::make_shared<SyncPlayerDataContainer>());
    EXPECT_THAT(Reports(), ElementsAre("sync/invalid_value/SyncPlayerDataContainer/A received record has no model"));
    Player->SetLevelsAttempts(1);
    Restart();
    EXPECT_EQ(Player->TotalCompletedLevelsCount(), 3);
    EXPECT_EQ(Player->LevelsAttempts(), 1);
}

TEST_F(PlayerDataTest, GivesRestoredHintsBack) {
    // The restored hints go into the booster count and are also remembered in a count of their
    // own.
    Player->RestoreHints(4);
    EXPECT_EQ(Player->GetBoosterCount(BoosterType::Hint), 4);
    EXPECT_EQ(Player->RestoredHintsCountCache(), 4);
}

TEST_F(PlayerDataTest, NotesAnswersOfTheHelpDeskOnTheMainThread) {
    Player->Init(*HelpDesk, *Config);
    int changes = 0;
    Player->OnIsNeedShowMyTicketsChanged.AddCall(Player.get(), [&] { ++changes; });
    // The thread has ended before the check, so the answer is already in. It still must not show
    // until the next frame runs on the main thread.
    std::thread([&] { HelpDesk->UpdateMessagesCount(3); }).join();
    EXPECT_FALSE(Player->IsNeedShowMyTickets());
    Frame();
    EXPECT_TRUE(Player->IsNeedShowMyTickets());
    // A count of zero doesn't withdraw the note, and the next messages raise no second notice.
    HelpDesk->UpdateMessagesCount(0);
    HelpDesk->UpdateMessagesCount(2);
    EXPECT_EQ(changes, 1);
    Restart();
    EXPECT_TRUE(Player->IsNeedShowMyTickets());
}

}  // namespace
}  // namespace vellicor::savedata
