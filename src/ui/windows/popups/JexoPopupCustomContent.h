/*
 * Defines the block that a module can put inside a popup, and a ready-made one whose height comes
 * from its asset. The popup controller stretches Rt() over the parent, passes the data to
 * Configure and only then asks GetHeight how much room to reserve.
 */
#pragma once

#include <any>

#include "engine/Rectangle.h"

namespace vellicor::ui {

// A module's own block within the standard popup.
class JexoPopupCustomContentBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<JexoPopupCustomContentBase, Component>(); }

    virtual Rectangle* Rt() const = 0;
    // The data may be empty or of another type, so an implementation that uses it has to check the
    // type.
    virtual void Configure(const std::any& data) = 0;
    virtual float GetHeight() const = 0;
};

// A picture of a fixed height.
class JexoPopupCustomContentSimple : public JexoPopupCustomContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoPopupCustomContentSimple, JexoPopupCustomContentBase>();
        fields("rt", &JexoPopupCustomContentSimple::_rt);
        fields("height", &JexoPopupCustomContentSimple::_height);
    }

    Rectangle* Rt() const override { return _rt.Get(); }
    void Configure(const std::any&) override {}
    float GetHeight() const override { return _height; }

private:
    Ref<Rectangle> _rt;
    float _height = 0;
};

}  // namespace vellicor::ui
