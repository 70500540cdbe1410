#pragma once

#include <memory>

#include "engine/Event.h"
#include "presentation/localization/ProjectFontStyle.h"

namespace vellicor::engine {
class Font;
}

namespace vellicor::presentation {

// A font as one style uses it.
class ITmpFont {
public:
    virtual ~ITmpFont() = default;

    virtual ProjectFontStyle Style() const = 0;
    virtual std::shared_ptr<Font> Asset() const = 0;
    virtual int FontSize() const = 0;
    virtual float LineSpace() const = 0;
    virtual float CharSpace() const = 0;
};

// Hands out the fonts of the current language; text components find it here.
class TmpFontsControllerBase : public Object {
public:
    static TmpFontsControllerBase* Instance();

    Event<> FontsUpdated;

    virtual std::shared_ptr<ITmpFont> GetFont(ProjectFontStyle style) const = 0;  // none: the style has no font
    virtual void InvokeFontsUpdated() { FontsUpdated(); }

protected:
    void MakeCurrent();
};

}  // namespace vellicor::presentation
