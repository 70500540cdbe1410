#pragma once

#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/views/PirkViewBase.h"

namespace vellicor::devtools {

// The parts of the template devtools/parts/headered.
class PirkHeader : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkHeader, Component>();
        fields("title", &PirkHeader::Title);
        fields("apply", &PirkHeader::Apply);
        fields("back", &PirkHeader::Back);
        fields("body", &PirkHeader::Body);
    }

    Ref<Text> Title;
    Ref<Button> Apply, Back;
    Ref<Node> Body;
};

// A tool with Back and Apply in its header. It is built anew at each opening. Its whole template can be
//
//     <Node template="devtools/parts/headered"><PirkViewSession title="Change Session"/></Node>
//
// with the rows added to Menu() in OnInitialize. An override of OnInitialize, OnShow, OnApply or OnBack calls this one.
class PirkViewHeadered : public PirkViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewHeadered, PirkViewBase>();
        fields("title", &PirkViewHeadered::_title);
    }

    bool IsLikeSingletone() const override { return false; }
    void OnBackKey() override { OnBack(); }

protected:
    void OnInitialize() override;
    void OnShow() override;
    // Both open the main view, which destroys this one. Apply saves the view data first.
    virtual void OnApply();
    virtual void OnBack();

    void SetOnApplyActive(bool active);
    PirkFastMenu* Menu();  // fills the node "Body"; it is created at the first call

private:
    std::string _title;
    Ref<PirkFastMenu> _menu;
};

}  // namespace vellicor::devtools
