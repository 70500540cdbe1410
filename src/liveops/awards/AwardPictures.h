#pragma once

#include <functional>
#include <map>

#include "engine/Event.h"
#include "engine/Routine.h"
#include "liveops/awards/records/AwardsMessages.h"
#include "net/vunt/VuntContentProvider.h"

namespace vellicor::engine {
class Sprite;
}

namespace vellicor::awards {

class AwardsDataManager;
class AwardsMetaManager;

// The pictures of awards: it keeps them on the disk ahead of their use, and shares those in memory between callers.
// Every caller that receives a picture owes one ReleaseSprite. A callback may run before its request returns.
class AwardPictures : public Object {
public:
    using Picture = std::shared_ptr<Sprite>;
    using OnPicture = std::function<void(const Picture&)>;

    AwardPictures(Ref<net::ENetwork> network, Ref<AwardsMetaManager> catalog, Ref<AwardsDataManager> dataManager);

    // An award that the catalogue lacks is remembered, and its picture follows the next refresh.
    void CacheSprite(uint32_t awardId, AwardResourceType type, bool requestCatalogForNewAward);
    void CacheRequestedAwards();                                       // of every remembered and every owned award
    bool AddAwardsToCached(uint32_t awardId, AwardResourceType type);  // returns whether that changed anything
    void RemoveAwardsFromCached(uint32_t awardId);

    // A download gets a single attempt.
    void ProvideSprite(uint32_t awardId, AwardResourceType type, OnPicture onSuccess, Action onFailed);
    void ProvideSprite(uint32_t awardId, AwardResourceType type, OnPicture callback);  // gives null on failure
    // The same, and a failure first raises AwardLoadFail.
    void LoadAwardPicture(uint32_t awardId, AwardType awardType, AwardResourceType type, OnPicture callback);
    void ReleaseSprite(const Picture& picture);  // ignores null, and pictures from elsewhere

    Event<AwardType, uint32_t> AwardLoadFail;

private:
    struct Loaded {
        Picture Image;
        size_t Usages = 0;
    };
    struct Subscriber {
        OnPicture OnSuccess;
        Action OnFailed;
    };

    static Routine CheckCatalogLater(Ref<AwardPictures> self);
    net::VuntContentRequest RequestFor(const AwardsCatalogResponseAwardModel& entry, AwardResourceType type) const;
    Picture TakePicture(const std::string& path, Bundle& bundle);
    void Answer(const std::string& path, const Picture& picture);

    std::shared_ptr<net::VuntContentProvider> _content;
    Ref<AwardsMetaManager> _catalog;
    Ref<AwardsDataManager> _dataManager;
    std::map<std::string, Loaded> _loadedSprites;  // these two by content path, which is also the picture's name
    std::map<std::string, std::vector<Subscriber>> _loadingSprites;
    RoutineHandle _catalogCheck;
};

}  // namespace vellicor::awards
