#pragma once

#include <string>

#include "devtools/menu/PirkFastMenu.h"

namespace vellicor::devtools {

// The bar above a sub view, with the last value that was asked for and the way back.
class PirkWrapperTopPanel : public Component {
public:
    static constexpr const char* TemplateName = "devtools/pages/top-panel";

    static void Describe(auto& fields) {
        fields.template Class<PirkWrapperTopPanel, Component>();
        fields("value", &PirkWrapperTopPanel::Value);
        fields("close", &PirkWrapperTopPanel::Close);
    }

    Ref<Text> Value;
    Ref<Button> Close;
};

// What a page of the native modules shows at the moment. It stands beside the page's PirkFastMenu and fills it. A main
// view lists sub views, and a sub view has a top panel that leads back to the main view.
class PirkWrapperView : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperView, Component>(); }

    // A view without a parent is a main view.
    static void Show(Node* page, const ComponentType& view, const ComponentType* parent = nullptr);

protected:
    virtual void CreateView() = 0;

    PirkFastMenu* Menu() const { return Get<PirkFastMenu>(); }

    template <class View>
    void AddSubView(const std::string& name) {
        auto open = [this] { SwitchTo(ComponentTypeOf<View>(), &Type()); };
        Menu()->CreateButton(name, WhileAlive(this, open))->SetImageArrowRight();
    }
    void AddSpace(float height) { Menu()->CreateSpace(height); }
    PirkInputField* CreateInputFieldWithTitle(const std::string& title, const std::string& startValue,
                                              const std::string& placeholder, std::function<void(std::string)> ended);
    void SetMessage(const std::string& value) { _topPanel->Value->SetText("Value: " + value); }

private:
    void AddCustomTopPanel(const ComponentType& parent);
    void MakeRoomAtTop(float height);
    void SwitchTo(const ComponentType& view, const ComponentType* parent);
    void DestroyView();

    Ref<PirkWrapperTopPanel> _topPanel;
};

}  // namespace vellicor::devtools
