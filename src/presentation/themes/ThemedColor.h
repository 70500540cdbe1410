#pragma once

#include "engine/drawing/Image.h"
#include "presentation/themes/ThemedComponent.h"

namespace vellicor::presentation {

// A theme's colour on a graphic: the own one, or the first below.
class ThemedColorBase : public ThemedComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemedColorBase, ThemedComponent>();
        fields("graphic", &ThemedColorBase::_graphic);
        fields("key", &ThemedColorBase::_key);
        fields("useAlpha", &ThemedColorBase::_useAlpha);
    }

    const std::string& Key() const { return _key; }
    void SetKey(std::string key) { _key = std::move(key); }  // for the next time that it is applied
    Graphic* GetGraphic() const { return _graphic.Get(); }
    bool UseAlpha() const { return _useAlpha; }
    void SetUseAlpha(bool useAlpha) { _useAlpha = useAlpha; }  // false: the graphic keeps its own

protected:
    void OnApply() override;
    void OnInitialize() override { SelectItem(); }
    virtual void SelectItem();

private:
    Ref<Graphic> _graphic;
    std::string _key;
    bool _useAlpha = true;
};

class ThemedColorCommon : public ThemedColorBase {
public:
    static void Describe(auto& fields) { fields.template Class<ThemedColorCommon, ThemedColorBase>(); }
};

// A theme's sprite on an image.
class ThemedSpriteBase : public ThemedComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemedSpriteBase, ThemedComponent>();
        fields("key", &ThemedSpriteBase::_key);
        fields("image", &ThemedSpriteBase::_image);
        fields("usePPU", &ThemedSpriteBase::_usePPU);
    }

    const std::string& Key() const { return _key; }
    Image* GetImage() const { return _image.Get(); }
    bool UsePPU() const { return _usePPU; }  // also the theme's multiplier of pixels per unit

protected:
    void OnApply() override;
    void OnInitialize() override { SelectItem(); }
    virtual void SelectItem();

private:
    std::string _key;
    Ref<Image> _image;
    bool _usePPU = false;
};

class ThemedSpriteCommon : public ThemedSpriteBase {
public:
    static void Describe(auto& fields) { fields.template Class<ThemedSpriteCommon, ThemedSpriteBase>(); }
};

// Finds its target of any class; for components of the modules.
template <class T>
class ThemedSingleBase : public ThemedComponent {
public:
    const std::string& Key() const { return _key; }
    T* Target() const { return _target.Get(); }

protected:
    void OnInitialize() override {
        if (!_target) _target = Get<T>();
        if (!_target && _findInChildren) _target = GetInChildren<T>(true);
    }

    std::string _key;
    Ref<T> _target;
    bool _findInChildren = false;
};

}  // namespace vellicor::presentation
