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

    // None when there is no such template.
    virtual TemplatePointer GetViewController(const ClassInfo& type, bool isTablet) const = 0;
    virtual TemplatePointer GetTemplate(const ClassInfo& type, bool isTablet) const = 0;  // of anything but windows
    virtual TemplatePointer GetView(const ClassInfo& type, bool isTablet, JexoScreenOrientation orientation) const = 0;

    // Puts another one in the place of the template that is found by a class; false when none is.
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

// The component of a class, or of one derived from it, on a template's root; none for an empty template.
const Component* FindOnRoot(const Template* asset, const ClassInfo& type);

}  // namespace vellicor::ui
