/*
 * Has TemplateReader build a prototype once, and makes each instance as a copy of it.
 */
#include "engine/assets/Template.h"

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TemplateReader.h"

namespace vellicor::engine {

std::shared_ptr<Template> Template::Load(const AssetData& data) {
    TemplateReader reader(data);
    auto made = std::make_shared<Template>(reader.Read());
    // Has to follow Read, which does the counting.
    reader.TextCount().Keep(*made);
    reader.LogProblems();
    return made;
}

Node* Template::Instantiate(Node* parent) const {
    return _prototype->Copy(parent);
}

Node* Template::InstantiateAt(Vec3 worldPosition, Node* parent) const {
    if (!parent) parent = App().GetScenes().Root();
    std::shared_ptr<Node> node = _prototype->CopyDetached();
    // Placed before Adopt runs the hooks, so that they find the node where it belongs. ToLocal is
    // needed because SetPosition counts from the parent.
    node->SetPosition(parent->ToLocal(worldPosition));
    return parent->Adopt(std::move(node));
}

std::shared_ptr<Node> Template::InstantiateDetached() const {
    return _prototype->CopyDetached();
}

}  // namespace vellicor::engine
