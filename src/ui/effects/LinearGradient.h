#pragma once

#include "engine/assets/Asset.h"
#include "ui/effects/MeshEffect.h"

// Gradients at any angle that keep the graphic's own shape: its triangles are cut along the line of each stop, so that
// blending between vertices gives the exact colours. They replace the vertices' opacity too, so a rounded shape has to
// come from a sprite rather than from RoundedCorners.
namespace vellicor::ui {

struct JexoThemedLinearGradientData {
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedLinearGradientData>();
        fields("angle", &JexoThemedLinearGradientData::Angle);
        fields("points", &JexoThemedLinearGradientData::ThemePoints);
    }

    float Angle = 0;
    ThemedGradientPoints ThemePoints;

    // A stop whose key the source lacks is clear and lies at 0.
    GradientPoints Points(const presentation::IColorSource& source) const;
};

class JexoLinearGradientDataSo : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoLinearGradientDataSo, Asset>();
        fields("data", &JexoLinearGradientDataSo::Data);
    }

    JexoLinearGradientData Data;
};

class JexoThemedLinearGradientDataSo : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedLinearGradientDataSo, Asset>();
        fields("data", &JexoThemedLinearGradientDataSo::Data);
    }

    JexoThemedLinearGradientData Data;
};

// With fewer than two stops the mesh stays as it is.
class JexoLinearGradientBase : public MeshEffect {
public:
    static void Describe(auto& fields) { fields.template Class<JexoLinearGradientBase, MeshEffect>(); }

    virtual JexoLinearGradientData GetGradientData() = 0;

    void ChangeMesh(Mesh& mesh) override;
};

class JexoLinearGradient : public JexoLinearGradientBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoLinearGradient, JexoLinearGradientBase>();
        fields("data", &JexoLinearGradient::Data);
    }

    JexoLinearGradientData Data;

    JexoLinearGradientData GetGradientData() override { return Data; }
};

class JexoLinearGradientSoBased : public JexoLinearGradientBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoLinearGradientSoBased, JexoLinearGradientBase>();
        fields("gradient", &JexoLinearGradientSoBased::_dataScriptable);
    }

    const std::shared_ptr<JexoLinearGradientDataSo>& DataScriptable() const { return _dataScriptable; }
    void SetDataScriptable(std::shared_ptr<JexoLinearGradientDataSo> data) {
        _dataScriptable = std::move(data);
        SetDirty();
    }

    JexoLinearGradientData GetGradientData() override {
        return _dataScriptable ? _dataScriptable->Data : JexoLinearGradientData();
    }

private:
    std::shared_ptr<JexoLinearGradientDataSo> _dataScriptable;
};

class JexoThemedLinearGradientSoBased : public ThemedEffect<JexoLinearGradientBase> {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedLinearGradientSoBased, JexoLinearGradientBase>();
        fields("manualInitialize", &JexoThemedLinearGradientSoBased::ManualInitialize);
        fields("gradient", &JexoThemedLinearGradientSoBased::_scriptable);
    }

    JexoLinearGradientData GetGradientData() override {
        return {Resolved(), _scriptable ? _scriptable->Data.Angle : 0};
    }

protected:
    GradientPoints Resolve(const presentation::IColorSource& source) const override {
        return _scriptable ? _scriptable->Data.Points(source) : GradientPoints();
    }

private:
    std::shared_ptr<JexoThemedLinearGradientDataSo> _scriptable;
};

}  // namespace vellicor::ui
