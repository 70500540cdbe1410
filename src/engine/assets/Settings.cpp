/*
 * Makes a settings object from a document whose root element names its class, and copies such
 * objects field by field. Loading finds the class in the registry, creates an object with its
 * makeObject and lets XmlFields fill it. A text that can't be parsed or a class that doesn't fit
 * throws AssetError, while mistakes in the fields are only logged.
 */
#include "engine/assets/Settings.h"

#include <pugixml.hpp>

#include "engine/AssignFields.h"
#include "engine/Log.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/XmlFields.h"

namespace vellicor::engine {

std::shared_ptr<Asset> LoadSettings(const AssetData& data) {
    pugi::xml_document document;
    XmlFields fields(data);
    pugi::xml_parse_result result = document.load_buffer(data.Bytes.data(), data.Bytes.size());
    if (!result) {
        fields.Report(result.offset, result.description());
        throw AssetError(fields.Problems().front());
    }
    pugi::xml_node root = document.document_element();
    std::string problem;
    const ComponentRegistry::Entry* entry = data.Registry.Find(root.name(), problem);
    if (!entry) throw AssetError(problem);
    if (!entry->Class->makeObject) throw AssetError("<" + std::string(root.name()) + "> is abstract");
    auto settings = std::dynamic_pointer_cast<Asset>(entry->Class->makeObject());
    if (!settings) throw AssetError("<" + std::string(root.name()) + "> is no asset");
    fields.Read(root, *entry->Class, entry->Class->fromObject(settings.get()));
    for (const std::string& mistake : fields.Problems()) LogError(mistake);
    return settings;
}

// The type has to be the class of `settings` itself and not an abstract one, since makeObject is
// called without a test.
std::shared_ptr<Asset> CloneAsset(const Asset& settings, const ClassInfo& type) {
    std::shared_ptr<Object> copy = type.makeObject();
    void* to = type.fromObject(copy.get());
    const void* from = type.fromObject(const_cast<Asset*>(&settings));
    AssignFields(type, to, from);
    auto asset = std::static_pointer_cast<Asset>(copy);
    asset->SetName(settings.Name());
    return asset;
}

}  // namespace vellicor::engine
