#pragma once

#include <optional>

#include "liveops/awards/records/AwardsMessages.h"
#include "liveops/awards/records/LegacyAwards.h"
#include "storage/local/DataWrapper.h"

namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::awards {

// Owns all that the awards keep on the device: the player's record, the saved catalogue, the marks of the two services
// and the legacy record. The files lie among the downloads, so a clean-up of downloads must spare CachePath.
class AwardsDataManager : public Object {
public:
    AwardsDataManager(Ref<IDataProvider> preferences, storage::LocalStorage& storage);
    // Takes over the layouts of older versions, and forgets pictures that were asked for long ago.
    void Initialize();

    AwardsDataModel& Data() { return *_moduleData->Data(); }
    bool Save() { return _moduleData->Write().IsSuccess; }
    std::shared_ptr<AbstractAwardModel> GetLocalAwardById(uint32_t awardId);
    // An event award takes the place of a challenge award with the same id.
    OrderedMap<uint32_t, std::shared_ptr<AbstractAwardModel>> GetLocalAwardsAsDictionary();
    // Returns the ids that the catalogue should describe: the owned awards, then those whose pictures are kept ready.
    std::vector<uint32_t> GetRequestContent();

    const AwardsCatalogResponseModel& GetSavedCatalog() { return *_catalog->Data(); }
    std::string GetSavedCatalogEtag();
    void SetSavedCatalog(const AwardsCatalogResponseModel& catalog, const std::optional<std::string>& etag);

    int64_t GetUserAwardsRequestTimestamp();
    void SetUserAwardsRequestTimestamp(int64_t timestamp);

    AwardsManagerData* LegacyData();  // returns null if there is none
    void SaveLegacy();
    // Turns the legacy awards that have got their ids into awards of the record, without saving either. Returns
    // whether there were any.
    bool MigrateAwardsToNewModelsFor200();

    const std::string& CachePath() const { return _cachePath; }
    bool CheckDirectory();
    void Clear();  // deletes the preferences and the files of older layouts; the record files stay
    void DeleteAll();

private:
    void MigrateDataTo240();
    bool MigrateDataToNewModelsFor200();
    void SetModuleData(const AwardsDataModel& data);
    bool DropExpiredCachedAwards();
    std::shared_ptr<AwardsDataModel> GetModuleSaveFile();
    std::shared_ptr<AwardsCatalogResponseModel> GetSavedCatalogFile();
    std::string PlainFile(const char* name) const { return _cachePath + "/" + name; }

    Ref<IDataProvider> _preferences;
    std::string _cachePath;
    std::shared_ptr<storage::LazyDataWrapper<AwardsDataModel>> _moduleData;
    std::shared_ptr<storage::LazyDataWrapper<AwardsCatalogResponseModel>> _catalog;
    std::optional<std::shared_ptr<AwardsManagerData>> _legacyData;  // empty until it is first asked for
};

}  // namespace vellicor::awards
