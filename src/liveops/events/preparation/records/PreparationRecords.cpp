/*
 * Keeps the progress and flags of each balance apart and hides where they are stored. Balance 0
 * uses the fields of the record itself and shares the event's own flag word, while another balance
 * has an entry in Variants with a flag word of its own. BalanceIndex picks between the two, and
 * the migration treats both alike.
 */
#include "liveops/events/preparation/records/PreparationRecords.h"

namespace vellicor::preparation {

namespace {

// The two enums number their bits differently: the badge is 2 for a variant but 4 for the event,
// where 2 stands for the completed widget. A plain cast would therefore touch the wrong flag.
PreparationEventFlags FlagOfFirstBalance(PreparationEventVariantFlags flag) {
    using enum PreparationEventFlags;
    if (flag == PreparationEventVariantFlags::NeedWidgetAnimation) return NeedWidgetAnimation;
    return flag == PreparationEventVariantFlags::NeedBadgeOnWidget ? NeedBadgeOnWidget
                                                                   : IsLastAwardedEventProgressMigrated;
}

// Versions without modes stored the last unit that the screen had shown, and later ones store the unit after it.
template <class Flag>
void MigrateLastAwarded(VariantProgress& progress, uint64_t& flags, Flag isMigrated) {
    if (progress.IsLevelsModeSet || events::HasBits(flags, isMigrated)) return;
    // A stored 3 becomes 4, while -1 stays because nothing was shown yet. The flag set below keeps
    // a second run from making it 5.
    if (progress.LastAwardedEventProgress != -1) ++progress.LastAwardedEventProgress;
    events::SetBits(flags, isMigrated);
}

}  // namespace

VariantProgress& EventPersistantData::Variant() {
    if (BalanceIndex == 0) return *this;
    return Variants[BalanceIndex];
}

const VariantProgress* EventPersistantData::FindVariant(uint32_t balanceIndex) const {
    if (balanceIndex == 0) return this;
    return Variants.Find(balanceIndex);
}

bool EventPersistantData::HasFlag(PreparationEventVariantFlags flag) const {
    if (BalanceIndex == 0) return HasFlag(FlagOfFirstBalance(flag));
    const EventVariantPersistantData* variant = Variants.Find(BalanceIndex);
    return variant && events::HasBits(variant->Flags, flag);
}

void EventPersistantData::SetFlag(PreparationEventVariantFlags flag, bool isOn) {
    BalanceIndex == 0 ? SetFlag(FlagOfFirstBalance(flag), isOn)
                      : events::SetBits(Variants[BalanceIndex].Flags, flag, isOn);
}

void EventPersistantData::MigrateLastAwardedEventProgress() {
    LastAwardedLevelId.clear();
    MigrateLastAwarded(*this, Flags, PreparationEventFlags::IsLastAwardedEventProgressMigrated);
    for (const auto& entry : Variants) {
        EventVariantPersistantData& variant = Variants[entry.first];
        MigrateLastAwarded(variant, variant.Flags, PreparationEventVariantFlags::IsLastAwardedEventProgressMigrated);
    }
}

}  // namespace vellicor::preparation
