/*
 * Turns a place in the gallery, a date, a pack or an event request into a playable level model.
 * The factories get a content record from a catalogue service or build one from an id, then pass
 * it to the one constructor, which makes the shared level data from it. Gallery models derive
 * their number and completed flag from their place, while daily, goals and event levels have no
 * place. Null means that no content was found. The bonus factory may also replace the player's
 * level at that place on the way.
 */
#include "levels/model/LevelModel.h"

#include <fmt/format.h>

#include <set>

#include "app/common/OptionalService.h"
#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/model/Levels.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

using app::OptionalService;
using savedata::PlayerData;

namespace {

// Places count from 0, so this can't be taken for one.
constexpr int OutsideGallery = -1;

Ref<PlayerData> Player() {
    return ProjectContext::GetInstance<PlayerData>();
}

bool IsCompletedInGallery(int indexInScroll) {
    // Relies on the gallery being completed in order: with 5 completed levels, places 0 to 4 are
    // done and place 5 is not.
    return Player()->CompletedLevelsCount() > indexInScroll;
}

std::string NumberInGallery(int indexInScroll) {
    // Place 0 is reported as "1".
    return std::to_string(indexInScroll + 1);
}

// Of a pack of its own, where previews and qualities don't matter.
LevelContentMeta PackContent(const LevelContentMeta& level) {
    // The short constructor sets the preview's checksum to 0, the subtype to Normal and the
    // quality to 0, whatever the pack's record said.
    return LevelContentMeta(level.Id, level.Crc, level.CdnCollection);
}

}  // namespace

// Data is declared before ContentMeta and so is built first, reading the id and subtype before
// meta is moved. The presence of bonus data is what marks the level as a bonus level.
LevelModel::LevelModel(LevelType type, LevelContentMeta meta, std::string levelNumForAnalytics, bool isCompleted,
                       int indexInScroll, std::optional<savedata::AdditionalLevelData> bonusLevelData)
    : Data(std::make_shared<LevelModelData>(meta.Id, type, bonusLevelData.has_value(), isCompleted, indexInScroll,
                                            std::move(levelNumForAnalytics), meta.Subtype)),
      ContentMeta(std::move(meta)),
      BonusLevelData(bonusLevelData) {}

// The built-in levels come first: with 30 of them, index 29 is the last one and index 30 is the
// catalogue's regular level 0. The result is never null, and Levels dereferences it unchecked. If
// no built-in id is found, the model has id 0 and no address list.
LevelModel::Pointer LevelModel::CreateForProgressionLevel(int indexWithoutBonusLevels, int indexInScroll) {
    auto& catalog = OptionalService<ILevelCatalog>();
    const int builtIn = catalog.BuiltInLevelsCount();
    LevelContentMeta meta;
    int id = 0;
    if (indexWithoutBonusLevels >= builtIn) {
        meta = catalog.GetRegularLevel(indexWithoutBonusLevels - builtIn);
    } else if (catalog.TryGetBuiltInLevelId(indexWithoutBonusLevels, id)) {
        // The checksum stays 0 and the address list is empty, since a built-in level has no
        // catalogue record here.
        meta = LevelContentMeta(id);
    }
    return std::make_shared<LevelModel>(LevelType::Progression, std::move(meta), NumberInGallery(indexInScroll),
                                        IsCompletedInGallery(indexInScroll), indexInScroll);
}

// The level is taken by value because a replacement changes it. The model carries the level as it
// stands at the end, so BonusLevelData names the one that is really played.
LevelModel::Pointer LevelModel::TryCreateForBonusLevel(savedata::AdditionalLevelData level, int indexInScroll) {
    auto& catalog = OptionalService<ILevelCatalog>();
    // A level that is gone is replaced for good. One that comes again is no better than the first time.
    for (std::set<int> tried; tried.insert(level.OrvilId).second;) {
        LevelContentMeta found;
        uint32_t availableDate = 0;
        // An id of 0 or less isn't looked up but goes straight to replacement.
        if (level.OrvilId > 0 && catalog.SearchBonusByOrvilId(level.OrvilId, found, availableDate)) {
            // Bonus levels come from the regular catalogue's servers.
            LevelContentMeta meta(found.Id, found.Crc, catalog.RegularCatalogCdnCollection());
            return std::make_shared<LevelModel>(LevelType::Progression, std::move(meta), NumberInGallery(indexInScroll),
                                                IsCompletedInGallery(indexInScroll), indexInScroll, level);
        }
        // The next round looks up whatever the level holds now. If 12 is gone and becomes 40,
        // which is gone too and becomes 12 again, the insertion fails and the result is null.
        if (!Player()->AdditionalLevels().TryToReplaceAdditionalLevel(indexInScroll, Levels::AvailableBeforeDays(),
                                                                      level)) {
            break;
        }
    }
    return nullptr;
}

LevelModel::Pointer LevelModel::TryCreateForDailyChallengeLevel(DateTime date) {
    auto& levels = OptionalService<IDailyChallengeLevels>();
    LevelContentMeta level;
    if (!levels.TryGetLevel(date, level)) return nullptr;
    // The date serves as the number, padded so that it has a fixed width: 5 March 2024 gives
    // "20240305".
    return std::make_shared<LevelModel>(LevelType::DC, PackContent(level),
                                        fmt::format("{:04}{:02}{:02}", date.Year(), date.Month(), date.Day()),
                                        levels.GetIsCompletedByDate(date), OutsideGallery);
}

LevelModel::Pointer LevelModel::TryCreateForTodaysGoalsLevel(int levelId, const std::string& packId) {
    LevelContentMeta level;
    if (!OptionalService<ITodaysGoalsLevels>().TryGetLevel(packId, levelId, level)) return nullptr;
    // The level's id stands in for a number, and the model starts as not completed whatever was
    // played before.
    return std::make_shared<LevelModel>(LevelType::TodaysGoals, PackContent(level), std::to_string(level.Id), false,
                                        OutsideGallery);
}

LevelModel::Pointer LevelModel::TryCreateForEventLevel(const events::EventPlayRequest& request) {
    LevelContentMeta level;
    if (!OptionalService<IEventsCoreLevels>().TryGetLevel(request, level)) return nullptr;
    auto model = std::make_shared<LevelModel>(LevelType::EventCore, PackContent(level), request.AnalyticsNum, false,
                                              OutsideGallery);
    // The constructor takes no mode, so it is set afterwards; the pointer to the data is const,
    // the data is not.
    model->Data->ModeForAnalytics = request.AnalyticsMode;
    return model;
}

LevelModel::Pointer LevelModel::CreateForSomeLevel(int levelId, uint32_t crc, LevelType type,
                                                   std::string levelNumForAnalytics,
                                                   levels::CdnCollection cdnCollection, bool isCompleted,
                                                   int indexInScroll) {
    // Nothing is looked up: the caller vouches for the id, checksum and addresses. The subtype is
    // Normal, and no bonus data is attached.
    return std::make_shared<LevelModel>(type, LevelContentMeta(levelId, crc, std::move(cdnCollection)),
                                        std::move(levelNumForAnalytics), isCompleted, indexInScroll);
}

}  // namespace vellicor::levels
