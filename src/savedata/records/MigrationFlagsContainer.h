/*
 * Remembers, in one saved record, which one-time conversions have been carried out. The flags are
 * independent: nothing here sets one because of another or fixes an order among them. Code that
 * converts something has to test its flag and set it itself.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// Which conversions of older saves are done, each once for good.
struct MigrationFlagsContainer {
    bool Unused = false;  // older versions may have set it
    // Each flag starts as false, meaning not done yet. A conversion added later needs the same
    // default, or it would count as done before it ever ran.
    bool AllPrefsMigrated = false;
    bool IosPushNotifMigrated = false;
    bool TooltipPrefsMigrated = false;
    bool AssetsManagerPrefsMigrated = false;
    bool EmptyLevelDeleteMigrated = false;
    bool CoinsAndBoostersMigrated = false;
    bool MigrationVersionMigrated = false;
    bool SyncKeyMigrated = false;
    bool AnalyticParamsMigrated = false;
    bool OrvilDataMigrated = false;
    // Separate from IosPushNotifMigrated; setting one says nothing about the other.
    bool PushNotificationsMigrated = false;
    bool Awards160To200Migrated = false;
    bool LiveOpsToEventsCoreMigrated = false;
    bool LiveOpsCleanerMigrated = false;
    bool OrvilCatalogsMoveMigrated = false;
    bool Dc300Migrated = false;
    bool WorldMapLegacyCleared = false;

    static void Describe(auto& fields) {
        using Flags = MigrationFlagsContainer;
        fields.template Class<Flags>(ClassId(24), ContainerId(16));
        // Keeps position 0 taken, so that the real flags begin at 1.
        fields("Unused", &Flags::Unused, At(0));
        fields("AllPrefsMigrated", &Flags::AllPrefsMigrated, At(1));
        fields("IosPushNotifMigrated", &Flags::IosPushNotifMigrated, At(2));
        fields("TooltipPrefsMigrated", &Flags::TooltipPrefsMigrated, At(3));
        fields("AssetsManagerPrefsMigrated", &Flags::AssetsManagerPrefsMigrated, At(4));
        fields("EmptyLevelDeleteMigrated", &Flags::EmptyLevelDeleteMigrated, At(5));
        fields("CoinsAndBoostersMigrated", &Flags::CoinsAndBoostersMigrated, At(6));
        fields("MigrationVersionMigrated", &Flags::MigrationVersionMigrated, At(7));
        fields("SyncKeyMigrated", &Flags::SyncKeyMigrated, At(8));
        fields("AnalyticParamsMigrated", &Flags::AnalyticParamsMigrated, At(9));
        fields("OrvilDataMigrated", &Flags::OrvilDataMigrated, At(10));
        // Position 11 is skipped, so from here on a position is no longer the field's place in the
        // declaration: this flag is the twelfth member, counted from 1, and has position 12.
        // Counting members to find the next position would give 18, which is already in use; the
        // next one after the last is 19.
        fields("PushNotificationsMigrated", &Flags::PushNotificationsMigrated, At(12));
        fields("Awards160To200Migrated", &Flags::Awards160To200Migrated, At(13));
        fields("LiveOpsToEventsCoreMigrated", &Flags::LiveOpsToEventsCoreMigrated, At(14));
        fields("LiveOpsCleanerMigrated", &Flags::LiveOpsCleanerMigrated, At(15));
        fields("OrvilCatalogsMoveMigrated", &Flags::OrvilCatalogsMoveMigrated, At(16));
        fields("Dc300Migrated", &Flags::Dc300Migrated, At(17));
        fields("WorldMapLegacyCleared", &Flags::WorldMapLegacyCleared, At(18));
    }
};

class MigrationFlagsDataWrapper final : public SaveFile<MigrationFlagsDataWrapper, MigrationFlagsContainer> {
public:
    static constexpr const char* FileName = "migration_flags_data";
};

}  // namespace vellicor::savedata
