#pragma once

#include <deque>
#include <map>

#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"
#include "liveops/awards/records/AwardModels.h"

namespace vellicor::awards {

class AwardIconLayout;
class AwardsDataManager;

// The layout of the awards whose parameter `Type` has the value `SubType`.
struct AwardIconLayoutVariant {
    static void Describe(auto& fields) {
        fields.template Class<AwardIconLayoutVariant>();
        fields("type", &AwardIconLayoutVariant::Type);
        fields("subType", &AwardIconLayoutVariant::SubType);
        fields("layout", &AwardIconLayoutVariant::Layout);
    }

    uint16_t Type = 0;
    uint32_t SubType = 0;
    std::shared_ptr<Template> Layout;
};

class AwardIconSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardIconSettings, Asset>();
        fields("view", &AwardIconSettings::View);
        fields("layouts", &AwardIconSettings::Layouts);
    }

    // Returns the first variant that matches, else the first of all, else one without a template.
    AwardIconLayoutVariant FindVariant(const AwardParams& additionalParams) const;

    std::shared_ptr<Template> View;
    std::vector<AwardIconLayoutVariant> Layouts;
};

// Recolours and retimes the placeholders of an icon. An empty key or a negative time keeps the template's value.
struct AwardSkeletonData {
    std::string NoWifiColorKey, BackgroundColorKey, LightColorKey;
    float Duration = -1, Delay = -1;
};

struct AwardIconData {
    uint32_t AwardId = 0;
    AwardType Type = AwardType::None;
    Ref<AwardIconLayout> LayoutInstance;
    float Height = 0;  // 0 keeps the icon's own size
    AwardSkeletonData SkeletonData = {};
};

struct AwardIconViewDataPair {
    std::shared_ptr<Template> View;  // has an AwardIconView, which takes the data
    AwardIconData Data;
};

// Makes the layouts of award icons, and keeps the free ones for the whole run.
class AwardIcons : public Object {
public:
    AwardIcons(AssetLink<AwardIconSettings> settings, Ref<AwardsDataManager> dataManager)
        : _settings(std::move(settings)), _dataManager(std::move(dataManager)) {}

    // For a module that shows an award on a screen of its own. Without parameters, those of the owned award are used.
    AwardIconViewDataPair GetAwardIconDataPair(uint32_t awardId, AwardType type, AwardParams additionalParams = {});

    // Returns null if the variant has no template.
    AwardIconLayout* GetIconLayoutInstance(const AwardParams& additionalParams, bool fromPool);
    void ReleaseIconLayoutInstance(AwardIconLayout* layout);  // ignores a layout that is not from the pool

private:
    struct CheckedOut {
        Ref<AwardIconLayout> Layout;  // it may be destroyed with its window and never come back
        const Template* Source;
    };

    AwardIconLayout* TakeFree(const Template& source);
    Node* Holder();

    AssetLink<AwardIconSettings> _settings;
    Ref<AwardsDataManager> _dataManager;
    Ref<Node> _holder;
    std::map<const Template*, std::deque<Ref<AwardIconLayout>>> _pools;
    std::vector<CheckedOut> _checkedOut;
};

}  // namespace vellicor::awards
