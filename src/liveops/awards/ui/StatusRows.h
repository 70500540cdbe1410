#pragma once

#include "engine/Rectangle.h"
#include "ui/controls/JexoAnimatedButton.h"

namespace vellicor::awards {

class AwardsManager;

// What a tab shows in place of its list: a picture, a title and a description in one block. As it stands, it is the row
// of a tab without awards.
class EmptyRowView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EmptyRowView, Component>();
        fields("title", &EmptyRowView::_title);
        fields("description", &EmptyRowView::_description);
        fields("centralBlock", &EmptyRowView::_centralBlock);
        fields("spaceBeforeText", &EmptyRowView::_spaceBeforeText);
        fields("spaceBetweenTexts", &EmptyRowView::_spaceBetweenTexts);
        fields("autoSizeYOffset", &EmptyRowView::_autoSizeYOffset);
        fields("manualSizePercent", &EmptyRowView::_manualSizePercent);
        fields("xOffset", &EmptyRowView::_xOffset);
        fields("manualSizeXPreferred", &EmptyRowView::_manualSizeXPreferred);
    }

    // Without a height the row takes that of its block.
    void SetupView(std::optional<float> height);
    virtual void Hide() { GetNode()->SetActive(false); }

protected:
    void UpdateLayout();
    virtual void FillTexts() {}
    virtual float PlaceBelowTexts(float top) { return top; }  // returns the height of the whole block

    Ref<Text> _title, _description;

private:
    Ref<Rectangle> _centralBlock;
    float _spaceBeforeText = 109, _spaceBetweenTexts = 8;
    float _autoSizeYOffset = 72;
    float _manualSizePercent = 0.42f;  // of the free height lies above the block
    float _xOffset = 16, _manualSizeXPreferred = 295;

    std::optional<float> _height;
};

enum class RetryRowState { None, Loading, Error, Offline };

// The row of a tab whose catalogue is missing. It asks for the catalogue once by itself, and again with its button.
class RetryRowView : public EmptyRowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<RetryRowView, EmptyRowView>();
        fields("retryContent", &RetryRowView::_retryContent);
        fields("loaderContent", &RetryRowView::_loaderContent);
        fields("retryButton", &RetryRowView::_retryButton);
        fields("spaceBetweenDescAndButton", &RetryRowView::_spaceBetweenDescAndButton);
        fields("buttonPaddings", &RetryRowView::_buttonPaddings);
        fields("buttonMinSize", &RetryRowView::_buttonMinSize);
    }

    // `updateScroll` makes the tab choose its content again.
    void SetupView(std::optional<float> height, Action updateScroll);
    void Hide() override;
    RetryRowState State() const { return _state; }

private:
    void InternalSubscribe();
    void InternalUnsubscribe();
    void ChooseState();
    void SetViewState(RetryRowState state);
    void RequestCatalog();
    void AwardsMetaManagerOnUpdated(bool success);
    void OnRetryButtonClick();
    void FillTexts() override;
    float PlaceBelowTexts(float top) override;
    void UpdateButtonLayout();

    Ref<Node> _retryContent, _loaderContent;
    Ref<ui::JexoAnimatedButton> _retryButton;
    float _spaceBetweenDescAndButton = 24;
    float _buttonPaddings = 16, _buttonMinSize = 72;

    Ref<AwardsManager> _manager;  // set while the row is in use
    Action _updateScroll;
    RetryRowState _state = RetryRowState::None;
    bool _isCatalogWasRequested = false;
};

}  // namespace vellicor::awards
