#pragma once

#include "liveops/awards/backend/AwardsMetaManager.h"

// A host may add a third tab for awards of its own types. The object that configures it may also implement any of the
// three other interfaces.
namespace vellicor::awards {

struct AwardsGroup {
    std::string Title;
    AwardList<AwardEventModel> Awards;
};

class ICustomTabConfig : public Object {
public:
    virtual std::string TitleLocalizationKey() const = 0;
    virtual std::vector<std::string> AwardTypes() const = 0;  // awards of these types appear on no other tab
    virtual int TabPosition() const = 0;
};

class IAwardsTabFilter {
public:
    virtual ~IAwardsTabFilter() = default;
    virtual AwardList<AwardEventModel> FilterAwards(const AwardList<AwardEventModel>& awards,
                                                    const IAwardsMetaProvider& metaProvider) = 0;
};

class IAwardsTabSorter {
public:
    virtual ~IAwardsTabSorter() = default;
    virtual std::vector<AwardsGroup> GroupAndSortAwards(const AwardList<AwardEventModel>& awards,
                                                        const IAwardsMetaProvider& metaProvider) = 0;
};

class IAwardsTabClickHandler {
public:
    virtual ~IAwardsTabClickHandler() = default;
    // Returns whether it has handled the tap.
    virtual bool HandleAwardClick(const AwardEventModel& award, const IAwardsMetaProvider& metaProvider) = 0;
};

}  // namespace vellicor::awards
