#pragma once

#include "engine/text/Text.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "screens/win/WinScreenViewSettings.h"
#include "screens/win/parts/WinScreenButtonsController.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::screens {

// Stacks the win screen's column from the top. It sets the places by hand, so that a currency header can take the place
// of the first empty space and the cards start right under the last element.
class WinScreenLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WinScreenLayoutController;
        fields.template Class<Self, Component>();
        fields("content", &Self::_content);
        fields("currencyHeader", &Self::_currencyHeader);
        fields("bottomCurrencyHeader", &Self::_bottomCurrencyHeader);
        fields("topHeaderEmptySpace", &Self::_topHeaderEmptySpace);
        fields("title", &Self::_title);
        fields("subtitleEmptySpace", &Self::_subtitleEmptySpace);
        fields("subtitle", &Self::_subtitle);
        fields("topStarsEmptySpace", &Self::_topStarsEmptySpace);
        fields("stars", &Self::_stars);
        fields("topImageEmptySpace", &Self::_topImageEmptySpace);
        fields("winImage", &Self::_winImage);
        fields("bottomImageEmptySpace", &Self::_bottomImageEmptySpace);
        fields("bottomText", &Self::_bottomText);
        fields("widgetGroup", &Self::_widgetGroupRect);
        fields("widgetEndSpace", &Self::_widgetEndSpace);
        fields("bigLevelPreview", &Self::_bigLevelPreview);
        fields("continueButtonContainer", &Self::_continueButtonContainer);
        fields("raysParent", &Self::_raysParent);
        fields("bottomGradient", &Self::_bottomGradient);
        fields("contentSafeArea", &Self::_contentSafeArea);
        fields("bottomGradientBaseHeight", &Self::_bottomGradientBaseHeight);
    }

    void Init(const WinScreenViewSettings& settings, WinScreenButtonsController& buttonsController);
    void UpdateLayout();
    // Fits only the content's height to the cards.
    void UpdateContainer();

private:
    const Rectangle* ConsumedSpace(const WinScreenLayout& layout) const;
    void StackColumn(const WinScreenLayout& layout);
    void Stack(Rectangle& element, float height);
    void StackText(Text& text);

    Ref<Rectangle> _content, _currencyHeader, _bottomCurrencyHeader, _topHeaderEmptySpace, _subtitleEmptySpace,
        _topStarsEmptySpace, _stars, _topImageEmptySpace, _winImage, _bottomImageEmptySpace, _widgetGroupRect;
    Ref<Text> _title, _subtitle, _bottomText;  // each with a LocalizedTmpTextFieldV2
    Ref<LayoutElement> _widgetEndSpace;
    Ref<Rectangle> _bigLevelPreview, _continueButtonContainer, _raysParent, _bottomGradient;
    Ref<ui::SafeAreaContent> _contentSafeArea;
    float _bottomGradientBaseHeight = 34;

    std::shared_ptr<IWinScreenLayoutProvider> _layoutProvider;
    Ref<WinScreenButtonsController> _buttonsController;
    float _cachedSize = 0;  // the height that is stacked so far
};

}  // namespace vellicor::screens
