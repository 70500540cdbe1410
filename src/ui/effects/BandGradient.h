/*
 * Supplies stops and a direction to a mesh effect that draws them as a gradient. The base class
 * builds the mesh in ChangeMesh and asks its subclasses for the data through two virtual getters.
 * One subclass passes on the points of its asset as they are; the other resolves themed points
 * against a colour source first. In both, the direction comes straight from the asset.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "ui/effects/MeshEffect.h"

// Gradients that replace a graphic's mesh by a strip of quads, one between each two stops.
namespace vellicor::ui {

// ChangeMesh throws std::out_of_range for any other value once there are two stops to draw.
enum class JexoGradientType : int32_t { HorizontalLinear = 0, VerticalLinear = 1 };

class JexoGradientScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoGradientScriptable, Asset>();
        fields("type", &JexoGradientScriptable::Type);
        fields("points", &JexoGradientScriptable::Points);
    }

    JexoGradientType Type = JexoGradientType::HorizontalLinear;
    GradientPoints Points;
};

class JexoThemedGradientScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedGradientScriptable, Asset>();
        fields("type", &JexoThemedGradientScriptable::Type);
        fields("points", &JexoThemedGradientScriptable::Points);
    }

    JexoGradientType Type = JexoGradientType::HorizontalLinear;
    ThemedGradientPoints Points;
};

// Nothing is drawn before the first stop or after the last. With fewer than two stops the mesh stays as it is.
class JexoBaseGradientMeshEffect : public MeshEffect {
public:
    static void Describe(auto& fields) { fields.template Class<JexoBaseGradientMeshEffect, MeshEffect>(); }

    virtual const GradientPoints* GetGradientData() = 0;  // may be null
    virtual JexoGradientType GetGradientType() const = 0;

    void ChangeMesh(Mesh& mesh) override;
};

class JexoGradientMeshEffect : public JexoBaseGradientMeshEffect {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoGradientMeshEffect, JexoBaseGradientMeshEffect>();
        fields("gradient", &JexoGradientMeshEffect::Scriptable);
    }

    std::shared_ptr<JexoGradientScriptable> Scriptable;

    // Points into the shared asset rather than copying it, so changed points show the next time
    // the mesh is built.
    const GradientPoints* GetGradientData() override { return Scriptable ? &Scriptable->Points : nullptr; }
    // Without an asset this is value 0, HorizontalLinear; it has no effect, as the null points
    // stop ChangeMesh first.
    JexoGradientType GetGradientType() const override { return Scriptable ? Scriptable->Type : JexoGradientType{}; }
};

class JexoThemedGradientMeshEffect : public ThemedEffect<JexoBaseGradientMeshEffect> {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedGradientMeshEffect, JexoBaseGradientMeshEffect>();
        fields("gradient", &JexoThemedGradientMeshEffect::_dataScriptable);
        fields("manualInitialize", &JexoThemedGradientMeshEffect::ManualInitialize);
    }

    const std::shared_ptr<JexoThemedGradientScriptable>& DataScriptable() const { return _dataScriptable; }
    void SetDataScriptable(std::shared_ptr<JexoThemedGradientScriptable> data) {
        _dataScriptable = std::move(data);
        // The stops drawn are a resolved form of the asset's points, so a change of asset calls
        // Refresh; a later edit to the asset's own points doesn't pass through here.
        Refresh();
    }

    const GradientPoints* GetGradientData() override { return &Resolved(); }
    JexoGradientType GetGradientType() const override {
        return _dataScriptable ? _dataScriptable->Type : JexoGradientType{};
    }

protected:
    GradientPoints Resolve(const presentation::IColorSource& source) const override {
        return _dataScriptable ? ResolvePoints(_dataScriptable->Points, source) : GradientPoints();
    }

private:
    std::shared_ptr<JexoThemedGradientScriptable> _dataScriptable;
};

}  // namespace vellicor::ui
