#pragma once

#include "core/threading/MonoPool.h"
#include "devtools/menu/widgets/PirkButton.h"
#include "devtools/menu/widgets/PirkColorPicker.h"
#include "devtools/menu/widgets/PirkInputField.h"
#include "devtools/menu/widgets/PirkLabel.h"
#include "devtools/menu/widgets/PirkSlider.h"
#include "devtools/menu/widgets/PirkToggle.h"
#include "engine/assets/Template.h"
#include "engine/ui/Dropdown.h"

namespace vellicor::devtools {

class PirkFastMenu;

// The catalogue of the menu's controls, and their factories. Every template in assets/templates/devtools/controls
// belongs to it, and is found by the class of a component on its root.
//
// `splitable` joins the new control to the one above it, so that the two look like rows of one group. A callback may
// be empty, and is never called for the initial value.
class PirkUiTemplates : public Asset {
public:
    static constexpr const char* Shipped = "devtools/PirkUiTemplates";

    static void Describe(auto& fields) {
        fields.template Class<PirkUiTemplates, Asset>();
        fields("templates", &PirkUiTemplates::Templates);
    }

    std::vector<std::shared_ptr<Template>> Templates;

    // Returns null if the catalogue has no such kind. The text becomes the node's name.
    template <class T>
    static T* CreateItem(Node* parent, const std::string& text, bool splitable = false) {
        return static_cast<T*>(CreateItem(ClassOf<T>(), parent, text, splitable));
    }
    static Component* CreateItem(const ClassInfo& kind, Node* parent, const std::string& text, bool splitable);

    static PirkFastMenu* GetFastMenuInstance(Node* parent, const std::string& name);
    static PirkButton* CreateButton(Node* parent, const std::string& text, Action clicked = {}, bool splitable = true);
    static PirkLabel* CreateLabel(Node* parent, const std::string& text, bool splitable = false);
    static Text* CreateText(Node* parent, const std::string& text, bool splitable = false);
    static Rectangle* CreateSpace(Node* parent, float height, bool splitable = false);
    // Empty options are left out, and the indices count the remaining ones.
    static Dropdown* CreateDropdown(Node* parent, const std::string& caption, std::vector<std::string> options,
                                    int selected, std::function<void(int)> changed = {}, bool splitable = true);
    static Toggle* CreateToggle(Node* parent, const std::string& text, bool isOn,
                                std::function<void(bool)> changed = {}, bool splitable = true);
    static PirkInputField* CreateInputField(Node* parent, const std::string& text, const std::string& startValue,
                                            const std::string& placeholder, std::function<void(std::string)> ended = {},
                                            const std::string& label = {}, bool splitable = true);
    static PirkSlider* CreateSlider(Node* parent, const std::string& text, float min, float max, float value,
                                    std::function<void(float)> dragEnded = {}, bool splitable = true);
    static HorizontalLayout* CreateHorizontLay(Node* parent, float height, bool splitable = false);
    static PirkColorPicker* CreateColorPicker(Node* parent, const std::string& label, Color initial,
                                              std::function<void(Color)> changed, bool splitable = true);
};

// Returns the first template whose root has a component of exactly this class, or null.
const Template* FindTemplateOfKind(const std::vector<std::shared_ptr<Template>>& templates, const ClassInfo& kind);

// Reuses the copies of one template.
template <class T>
class PirkAssetPool {
public:
    explicit PirkAssetPool(std::shared_ptr<Template> source) : _source(std::move(source)) {}

    T* GetFromPool(Node* parent) { return Pool().GetObject(parent, {}, true); }
    void ReturnToPool(T* item) { Pool().ReturnToPool(item); }

private:
    MonoPool<T>& Pool() {
        if (!_pool) _pool.emplace(_source->Prototype().template Get<T>(), nullptr);
        return *_pool;
    }

    std::shared_ptr<Template> _source;
    std::optional<MonoPool<T>> _pool;
};

}  // namespace vellicor::devtools
