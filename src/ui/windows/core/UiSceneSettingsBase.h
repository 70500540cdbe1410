#pragma once

#include "engine/assets/Template.h"
#include "ui/windows/core/JexoScreenOrientation.h"

namespace vellicor::ui {

// A settings asset that holds templates of windows for phones and for tablets. They are found by the class of the view
// (or of the component that is window and view at once) on their root; one of a derived class serves, too.
class UiSceneSettingsBase : public Asset {
public:
    using TemplatePointer = std::shared_ptr<Template>;
    using Templates = std::vector<TemplatePointer>;

    static void Describe(auto& fields) { fields.template Class<UiSceneSettingsBase, Asset>(); }

    // These return null if there is no such template.
    virtual TemplatePointer GetViewController(const ClassInfo& type, bool isTablet) const = 0;
    virtual TemplatePointer GetTemplate(const ClassInfo& type, bool isTablet) const = 0;  // of anything but windows
    virtual TemplatePointer GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation orientation) const = 0;

    // Replaces the template that is found for a class. Returns false if there is no such template.
    virtual bool ReplaceTemplate(const ClassInfo& type, const TemplatePointer& by, bool isTablet) = 0;
    virtual bool ReplaceViewController(const ClassInfo& type, const TemplatePointer& by, bool isTablet) = 0;
    virtual bool ReplaceView(const ClassInfo& type, const TemplatePointer& by, bool isTablet) = 0;

    virtual Templates GetAllVc(bool isTablet) const = 0;
    virtual Templates GetAllView(bool isTablet) const = 0;
    virtual Templates GetAllTemplates(bool isTablet) const = 0;

    template <class T>
    TemplatePointer GetTemplate(bool isTablet) const {
        return GetTemplate(ClassOf<T>(), isTablet);
    }
};

// Returns the component of this class, or of a derived one, on a template's root. Returns null for a null template.
const Component* FindOnRoot(const Template* asset, const ClassInfo& type);

}  // namespace vellicor::ui
