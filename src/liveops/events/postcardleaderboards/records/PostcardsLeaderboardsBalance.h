/*
 * Ties the general stage balance records to this event type by giving them the class ids 21 to 28,
 * and gathers them under one root record. Most of them add nothing but the id, so their fields
 * come from the general records. The root takes the others as template arguments, and the levels
 * reach it through the stage. BalanceFaults takes the general StageBalance, not the root.
 */
#pragma once

#include "liveops/events/kit/stages/StageRecords.h"

// What an event reads from its levels package.
namespace vellicor::postcardleaderboards {

using events::RecordWithId;

struct PostcardsLeaderboardsEventBalanceMeta
    : RecordWithId<PostcardsLeaderboardsEventBalanceMeta, events::StageBalanceMeta, 22> {};
struct PostcardsLeaderboardsEventBalanceAward
    : RecordWithId<PostcardsLeaderboardsEventBalanceAward, events::StageBalanceAward, 23> {};
struct PostcardsLeaderboardsEventBalanceReward
    : RecordWithId<PostcardsLeaderboardsEventBalanceReward, events::StageBalanceReward, 24> {};
struct PostcardsLeaderboardsEventBalanceLevel
    : RecordWithId<PostcardsLeaderboardsEventBalanceLevel, events::StageBalanceLevel, 26> {};
// Has to follow the level record, though its own id is lower, because its base is built from that
// type.
struct PostcardsLeaderboardsEventBalanceStage
    : RecordWithId<PostcardsLeaderboardsEventBalanceStage,
                   events::StageBalanceStageOf<PostcardsLeaderboardsEventBalanceLevel>, 25> {};
struct PostcardsLeaderboardsEventBalanceAvatar
    : RecordWithId<PostcardsLeaderboardsEventBalanceAvatar, events::StageBalanceAvatar, 27> {};

// Writes out its description because it adds to the general one: GameResult is inherited, but gets
// its place, 4, here.
struct PostcardsLeaderboardsPaymentItem : events::StagePayment {
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsPaymentItem>(ClassId(28));
        DescribeFields(fields);
        fields("GameResult", &PostcardsLeaderboardsPaymentItem::GameResult, At(4));
    }
};

struct PostcardsLeaderboardsEventBalanceData
    : events::StageBalanceOf<PostcardsLeaderboardsEventBalanceMeta, PostcardsLeaderboardsEventBalanceAward,
                             PostcardsLeaderboardsEventBalanceReward, PostcardsLeaderboardsEventBalanceStage,
                             PostcardsLeaderboardsEventBalanceAvatar, PostcardsLeaderboardsPaymentItem> {
    static constexpr const char* DefaultBalancePath = "postcards_leaderboards_balance";

    static void Describe(auto& fields) {
        // The root has a ContainerId besides its class id, unlike the payment item, which is
        // described as a part of it.
        fields.template Class<PostcardsLeaderboardsEventBalanceData>(ClassId(21), ContainerId(2));
        DescribeFields(fields);
    }
};

// Returns the rules that a balance breaks, or an empty text. The build asks this too.
std::string BalanceFaults(const events::StageBalance& balance);

}  // namespace vellicor::postcardleaderboards
