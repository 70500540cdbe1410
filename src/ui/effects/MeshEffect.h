#pragma once

#include "engine/Component.h"
#include "engine/drawing/Mesh.h"
#include "presentation/themes/IColorSource.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/effects/GradientPoints.h"

namespace vellicor::ui {

// Base of the components that rewrite the mesh of the graphic beside them.
class MeshEffect : public Component, public IMeshHook {
public:
    static void Describe(auto& fields) { fields.template Class<MeshEffect, Component>(); }

    // Has the mesh built again; call it after changing the effect's data.
    void SetDirty();

    void OnEnabled() override { SetDirty(); }
    void OnDisabled() override { SetDirty(); }
};

// Makes an effect follow the theme: it is told to look its keys up whenever the theme or the source is another one.
template <class Effect>
class ThemedEffect : public Effect, public presentation::IColorSourceUser {
public:
    bool ManualInitialize = false;  // the effect follows the theme only once it has been given a source

    void SetColorSource(std::shared_ptr<const presentation::IColorSource> source) override {
        _source = source ? std::move(source) : presentation::IColorSource::Global();
        Subscribe();
        Refresh();
    }
    void UpdateData() {
        if (_theme != presentation::ThemeManager::ThemeStatic()) Refresh();
    }

    void OnCreated() override {
        if (!ManualInitialize) Subscribe();
    }

protected:
    // The stops in the current theme, looked up on first use.
    const GradientPoints& Resolved() {
        if (!_points) {
            _points = Resolve(*_source);
            _theme = presentation::ThemeManager::ThemeStatic();
        }
        return *_points;
    }
    void Refresh() {
        _points.reset();
        this->SetDirty();
    }
    virtual GradientPoints Resolve(const presentation::IColorSource& source) const = 0;

private:
    void Subscribe() {
        if (std::exchange(_isSubscribed, true)) return;
        presentation::ThemeManager::OnThemeChanged().Add(this, &ThemedEffect::UpdateData);
    }

    std::shared_ptr<const presentation::IColorSource> _source = presentation::IColorSource::Global();
    std::optional<GradientPoints> _points;
    int _theme = -1;
    bool _isSubscribed = false;
};

// A stop whose key the source lacks is clear.
GradientPoints ResolvePoints(const ThemedGradientPoints& points, const presentation::IColorSource& source);

}  // namespace vellicor::ui
