#pragma once

#include "ui/controls/AmountFormatter.h"
#include "ui/controls/JexoIconButton.h"

namespace vellicor::ui {

struct JexoBoosterButtonData {
    enum class Layout : int32_t {
        Normal = 0,
        AdBackground = 1,  // without boosters the whole button turns into an offer of an advert
    };

    Layout ButtonLayout = Layout::Normal;
    bool ShowAdOnZero = false;  // in the normal layout the badge says "Ad" instead of 0
    int32_t Amount = 0;
    int32_t AdIncreaseAmount = 0;  // what the advert would add
    std::shared_ptr<controls::IAmountFormatter> Formatter = std::make_shared<controls::AmountFormatter>();
};

// The button of a booster; its badge shows how many the player holds and rolls when that changes.
class JexoBoosterButton : public JexoIconButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoBoosterButton, JexoIconButton>();
        fields("backgroundAd", &JexoBoosterButton::BackgroundAd);
        fields("iconAd", &JexoBoosterButton::IconAd);
        fields("badgeText", &JexoBoosterButton::BadgeText);
        fields("badgeTextAnimation", &JexoBoosterButton::BadgeTextAnimation);
    }

    Ref<Image> BackgroundAd, IconAd;
    Ref<engine::Text> BadgeText;
    Ref<engine::Text> BadgeTextAnimation;  // the incoming amount during a roll

    void Initialize(JexoBoosterButtonData data);  // may be called again
    const JexoBoosterButtonData& Data() const { return _data; }
    // With `moveUp` the new amount rises from below, otherwise it drops in from above.
    std::shared_ptr<Sequence> UpdateAmount(int32_t newAmount, bool moveUp);
    virtual std::string GetAmountLocalizedValue(int32_t amountValue) const;

    void UpdateLayout() override;

protected:
    void ApplyColors(const ButtonColors& colors) override;
    void JoinColors(Sequence&, const ButtonColors& colors, float) override { ApplyColors(colors); }

private:
    float AdAlpha() const;
    void UpdateButtonBackground();

    JexoBoosterButtonData _data;
};

}  // namespace vellicor::ui
