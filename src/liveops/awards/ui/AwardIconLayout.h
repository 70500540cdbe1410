/*
 * Frames an award's picture, either plainly or with a rosette for the player's place. The
 * parameters come first, through ProceedAdditionalParams; AwardIconView then passes the award, the
 * scale and, once it has loaded, the sprite. Layouts from the pool serve one award after another,
 * so an override has to replace whatever the previous award left behind.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "liveops/awards/records/AwardModels.h"
#include "liveops/awards/ui/ScaledPlaces.h"
#include "presentation/localization/LocalizedTmpFont.h"

namespace vellicor::awards {

class IAwardsMetaProvider;

// The frame in which an icon view shows an award's picture. The award's parameters choose its template.
class AwardIconLayout : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardIconLayout, Component>();
        fields("image", &AwardIconLayout::_image);
    }

    Image& Picture() const { return *_image; }

    virtual void SetScale(float scale) { _places.ApplyScale(*GetRectangle(), scale); }
    // Empty here, for layouts that show more than the picture. AwardIconView passes null when it
    // is deactivated, so an override must accept a null award.
    virtual void SetAward(const AbstractAwardModel* award, const IAwardsMetaProvider& metaProvider) {}
    virtual void SetSprite(std::shared_ptr<Sprite> picture) { _image->SetSprite(std::move(picture)); }
    virtual void ProceedAdditionalParams(const AwardParams& additionalParams) {}

protected:
    ScaledPlaces _places;

private:
    Ref<Image> _image;
};

// A layout with a rosette that tells the player's place.
class AwardIconLayoutWithAdditional : public AwardIconLayout {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardIconLayoutWithAdditional, AwardIconLayout>();
        fields("additional", &AwardIconLayoutWithAdditional::_additional);
        fields("rankFont", &AwardIconLayoutWithAdditional::_rankFont);
        fields("rankText", &AwardIconLayoutWithAdditional::_rankText);
        fields("rankKey", &AwardIconLayoutWithAdditional::_rankKey);
        fields("defaultRankTextStyle", &AwardIconLayoutWithAdditional::_defaultRankTextStyle);
        fields("bigRankTextStyle", &AwardIconLayoutWithAdditional::_bigRankTextStyle);
    }

    void SetScale(float scale) override;
    void ProceedAdditionalParams(const AwardParams& additionalParams) override;
    void SetRank(uint32_t place);

private:
    // SetScale resizes these one by one, since the base class scales only the layout's own
    // rectangle.
    std::vector<Ref<Rectangle>> _additional;
    Ref<presentation::LocalizedTmpFont> _rankFont;
    Ref<Text> _rankText;
    // The award parameter that holds the place; without it the rank text is emptied.
    uint16_t _rankKey = 2;
    // Used for places below 100: 99 still takes this style, 100 takes the next one.
    presentation::ProjectFontStyle _defaultRankTextStyle = presentation::ProjectFontStyle::SubheadlineBold;
    presentation::ProjectFontStyle _bigRankTextStyle = presentation::ProjectFontStyle::Caption2Bold;
};

}  // namespace vellicor::awards
