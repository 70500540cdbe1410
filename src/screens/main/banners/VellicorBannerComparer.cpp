/*
 * Sorts banners by a rank taken from their ids, then by start date.
 */
#include "screens/main/banners/VellicorBannerComparer.h"

#include "ui/banners/IBannerHolder.h"

namespace vellicor::screens {

namespace {

// The order of declaration is the sort order, because the values are compared directly.
enum class BannerRank { DailyChallenge, Event, WorldMap, Tournament };

BannerRank RankOf(const core::JexoId& id) {
    constexpr uint32_t DailyChallengeSystem = 100002, TournamentsSystem = 100003;
    constexpr uint32_t EventsSystem = 1000, WorldMapSubsystem = 122;
    if (id.SystemId == DailyChallengeSystem) return BannerRank::DailyChallenge;
    if (id.SystemId == TournamentsSystem) return BannerRank::Tournament;
    // The world map needs both ids to match; an id that fits no case ranks as an event.
    return id.SystemId == EventsSystem && id.SubsystemId == WorldMapSubsystem ? BannerRank::WorldMap : BannerRank::Event;
}

}  // namespace

int VellicorBannerComparer::Compare(const ui::banners::IBannerHolder* x, const ui::banners::IBannerHolder* y) {
    // A missing holder or missing data compares as equal to anything.
    if (!x || !y || !x->CreationData.BannerData || !y->CreationData.BannerData) return 0;
    return Compare(*x->CreationData.BannerData, *y->CreationData.BannerData);
}

int VellicorBannerComparer::Compare(const ui::banners::BannerData& x, const ui::banners::BannerData& y) {
    // The dates are swapped to put later ones first: in equal ranks, x from day 20 and y from day
    // 10 compare as 10 < 20, which gives -1.
    const auto order = std::pair(RankOf(x.JexoId), y.StartDate) <=> std::pair(RankOf(y.JexoId), x.StartDate);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

}  // namespace vellicor::screens
