/*
 * Defines the blocks that can fill the middle of the rewarded popup, and the counter that some of
 * them share. A block receives the manager in Setup, reads the current item through it, configures
 * its own controls and reports a height. The standard content is a composite of parts, with a
 * separate block for the case without a video, while the simpler blocks stand on their own. Sizes
 * are described fields with defaults, and some have a second value for bottom popups.
 */
#pragma once

#include "engagement/rewarded/RewardedManager.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"

namespace vellicor::engagement {

// Shows the text of a key in a label that has its final width.
void ShowRewardedText(Text& label, const std::string& key);

// What stands between the title and the buttons of the rewarded popup. It has the popup's inner width when it is set up.
class RewardedPopupContentBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<RewardedPopupContentBase, Component>(); }

    // A caller's own content overrides this to read its data.
    virtual void Setup(RewardedManager* manager, const std::shared_ptr<Object>& data);
    // Both hooks are empty here, so a block without subscriptions needs no override.
    virtual void OnSubscribe() {}
    virtual void OnUnsubscribe() {}
    // Setup asks for this after ConfigureUi, so it may rely on the texts, sprites and sizes set
    // there. Parts leave their outer margins out, because the composite adds those.
    virtual float GetHeight() const = 0;

protected:
    // Runs inside Setup once Manager is set, so Item() can be used here.
    virtual void ConfigureUi() = 0;
    // Needs a manager from Setup and a request in that manager, since the item belongs to the
    // request.
    const RewardedItem& Item() const { return Manager->Item(); }

    Ref<RewardedManager> Manager;
};

// Shows the amount of a reward, and grows with it.
struct RewardedCounter {
    Ref<Rectangle> Root;
    Ref<Text> Label;
    float MinWidth = 38;
    // Added once to the text's width, so 16 leaves 8 on each side of a centred label.
    float Offsets = 16;

    void Show(const std::string& amount, bool fitsWidth) const;

    static void Describe(auto& fields) {
        fields.template Class<RewardedCounter>();
        fields("root", &RewardedCounter::Root);
        // Described under another name than the member's, so renaming the member must leave this
        // string alone.
        fields("text", &RewardedCounter::Label);
        fields("minWidth", &RewardedCounter::MinWidth);
        fields("offsets", &RewardedCounter::Offsets);
    }
};

// ---- The standard content ----

class RewardedPopupContentPart : public RewardedPopupContentBase {
public:
    static void Describe(auto& fields) { fields.template Class<RewardedPopupContentPart, RewardedPopupContentBase>(); }

    // These count only for the first and the last part.
    virtual float GetOffsetTop() const { return 0; }
    virtual float GetOffsetBottom() const { return 0; }
};

// Stacks the parts that are its children, from the top.
class RewardedPopupContentComposite : public RewardedPopupContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupContentComposite, RewardedPopupContentBase>();
        fields("innerOffset", &RewardedPopupContentComposite::_innerOffset);
        fields("innerOffsetBottomContent", &RewardedPopupContentComposite::_innerOffsetBottomContent);
    }

    float GetHeight() const override { return _height; }

protected:
    void ConfigureUi() override;

private:
    // These gaps stand only between parts. Above the first and below the last part, the parts' own
    // offsets count.
    float _innerOffset = 24, _innerOffsetBottomContent = 16;
    // Summed up by ConfigureUi and 0 until then, so the height means nothing before Setup.
    float _height = 0;
};

// Shows the item's sprite and, if the item wants it, a count. Centred and bottom popups have
// separate counters, and at most one of them is visible after a setup.
class RewardedPopupContentPartSprite : public RewardedPopupContentPart {
public:
    static void Describe(auto& fields) {
        using Self = RewardedPopupContentPartSprite;
        fields.template Class<Self, RewardedPopupContentPart>();
        fields("icon", &Self::_icon);
        fields("countedBackground", &Self::_countedBackground);
        fields("counter", &Self::_counter);
        fields("counterBottomContent", &Self::_counterBottomContent);
        fields("iconPositionYBottomContent", &Self::_iconPositionYBottomContent);
        fields("offset", &Self::_offset);
        fields("offsetsBottomContent", &Self::_offsetsBottomContent);
        fields("countedHeight", &Self::_countedHeight);
    }

    float GetHeight() const override;
    float GetOffsetTop() const override { return Item().IsBottomPopup ? _offsetsBottomContent : _offset; }
    // The margins are equal above and below: by default 32 in a centred popup and 8 in a bottom
    // one.
    float GetOffsetBottom() const override { return GetOffsetTop(); }

protected:
    void ConfigureUi() override;

private:
    Ref<Image> _icon;
    Ref<Node> _countedBackground;
    RewardedCounter _counter, _counterBottomContent;
    // Applied only in a bottom popup; otherwise the icon's position isn't touched.
    float _iconPositionYBottomContent = -4.4f;
    float _offset = 32, _offsetsBottomContent = 8;
    // Replaces the icon's height when a centred popup shows a background or a counter, so the
    // sprite's size doesn't move the parts below.
    float _countedHeight = 125;
};

// Shows the item's description. Its height follows the wrapped text, so the part must have its
// final width before Setup.
class RewardedPopupContentPartText : public RewardedPopupContentPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupContentPartText, RewardedPopupContentPart>();
        fields("text", &RewardedPopupContentPartText::_text);
        fields("offsetTop", &RewardedPopupContentPartText::_offsetTop);
        fields("offsetBottom", &RewardedPopupContentPartText::_offsetBottom);
        fields("offsetsBottomContent", &RewardedPopupContentPartText::_offsetsBottomContent);
    }

    float GetHeight() const override { return _text->PreferredHeight(); }
    float GetOffsetTop() const override { return Item().IsBottomPopup ? _offsetsBottomContent : _offsetTop; }
    float GetOffsetBottom() const override { return Item().IsBottomPopup ? _offsetsBottomContent : _offsetBottom; }

protected:
    void ConfigureUi() override;

private:
    Ref<Text> _text;
    // In a centred popup the margins differ, 24 above and 32 below; a bottom popup uses 16 for
    // both.
    float _offsetTop = 24, _offsetBottom = 32, _offsetsBottomContent = 16;
};

// Says that there is no video. In a bottom popup it shows the words too.
class RewardedPopupContentNoAds : public RewardedPopupContentBase {
public:
    static void Describe(auto& fields) {
        using Self = RewardedPopupContentNoAds;
        fields.template Class<Self, RewardedPopupContentBase>();
        fields("text", &Self::_text);
        fields("iconContainer", &Self::_iconContainer);
        fields("iconHeight", &Self::_iconHeight);
        fields("minTextHeight", &Self::_minTextHeight);
        fields("defaultIconOffsets", &Self::_defaultIconOffsets);
        fields("bottomContentIconTopOffset", &Self::_bottomContentIconTopOffset);
        fields("bottomContentTextOffsets", &Self::_bottomContentTextOffsets);
    }

    // Fixed in a centred popup, but grows with the text in a bottom one.
    float GetHeight() const override;

protected:
    void ConfigureUi() override;

private:
    Ref<Text> _text;
    Ref<Rectangle> _iconContainer;
    // The icon's height is taken from this field and not measured, so a change of the icon's size
    // needs a change here.
    float _iconHeight = 70, _minTextHeight = 20;
    // The centred offset counts above and below the icon. The text offset also counts twice in the
    // height, and once more as the text's position.
    float _defaultIconOffsets = 32, _bottomContentIconTopOffset = 38, _bottomContentTextOffsets = 24;
};

// ---- Blocks for an item's or a caller's own content ----

class RewardedPopupContentSprite : public RewardedPopupContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupContentSprite, RewardedPopupContentBase>();
        fields("icon", &RewardedPopupContentSprite::_icon);
        fields("height", &RewardedPopupContentSprite::_height);
    }

    float GetHeight() const override { return _height; }

protected:
    void ConfigureUi() override;

private:
    Ref<Image> _icon;
    // The sprite has its native size, but the block keeps this height whatever the sprite is, so a
    // taller one reaches past it.
    float _height = 189;
};

// Adds a count to the sprite block and inherits its fixed height, so the counter takes no extra
// room in the layout.
class RewardedPopupContentSpriteCounted : public RewardedPopupContentSprite {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupContentSpriteCounted, RewardedPopupContentSprite>();
        fields("counter", &RewardedPopupContentSpriteCounted::_counter);
    }

protected:
    void ConfigureUi() override;

private:
    // Its width follows the text in both kinds of popup.
    RewardedCounter _counter;
};

// Shows the item's description as a whole block. Its margins are part of its height, unlike those
// of the text part.
class RewardedPopupContentText : public RewardedPopupContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupContentText, RewardedPopupContentBase>();
        fields("text", &RewardedPopupContentText::_text);
        fields("offsetTop", &RewardedPopupContentText::_offsetTop);
        fields("offsetBottom", &RewardedPopupContentText::_offsetBottom);
    }

    // A text 40 high with offsets of 10 and 12 makes a block 62 high.
    float GetHeight() const override { return _text->PreferredHeight() + _offsetTop + _offsetBottom; }

protected:
    void ConfigureUi() override;

private:
    Ref<Text> _text;
    float _offsetTop = 0, _offsetBottom = 0;
};

}  // namespace vellicor::engagement
