#pragma once

#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/widgets/DebugWidgets.h"

// The parts of the cheats page. Each builds its rows on the node that it is added to.
namespace vellicor::devtools {

// The shortcuts for playing a level. They leave the menu as it is, so they suit its floating window.
class MiniCheats : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<MiniCheats, Component>(); }

    void OnCreated() override;
};

// A panel that is hidden until it is opened, and ends in a button that closes it.
class CheatSubview : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<CheatSubview, Component>(); }

    void Open(Action onClose);
    void Close();

    void OnCreated() override;

protected:
    virtual void Build() {}
    virtual void OnOpen() {}
    virtual void OnClose() {}

private:
    Action _onClose;
};

class BoostersCheat : public CheatSubview {
public:
    static void Describe(auto& fields) { fields.template Class<BoostersCheat, CheatSubview>(); }

private:
    void Build() override;
};

// Starts any level by its id.
class StartLevelCheats : public CheatSubview {
public:
    static void Describe(auto& fields) { fields.template Class<StartLevelCheats, CheatSubview>(); }

private:
    void Build() override;
    void Play();

    Ref<PirkInputField> _levelId;
};

// Edits how visible the lines of each stage are, in percent. The game reads them at its first level.
class TransparentLinesCheatsSubview : public CheatSubview {
public:
    static void Describe(auto& fields) { fields.template Class<TransparentLinesCheatsSubview, CheatSubview>(); }

private:
    void Build() override;
    void OnOpen() override { ShowStored(); }
    void ShowStored();
    void SetPercent(size_t stage, int percent);

    std::vector<Ref<DebugInputField>> _fields;
};

// Sends as many finished levels to analytics as its field says.
class AnalyticsCheats : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<AnalyticsCheats, Component>(); }

    void OnCreated() override;
};

// Switches a stored flag that is there for hosts with levels in two qualities.
class ForceLowQualityCheat : public Component {
public:
    static constexpr const char* Key = "force_low_quality_enabled";

    static void Describe(auto& fields) { fields.template Class<ForceLowQualityCheat, Component>(); }
    static bool IsForceLowQualityEnabled();

    void OnCreated() override;

private:
    void Toggle();
    void UpdateText();

    Ref<PirkButton> _button;
};

}  // namespace vellicor::devtools
