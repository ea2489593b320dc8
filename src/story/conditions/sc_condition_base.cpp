/*
 * Fills a scenario condition from XML by its class description, logging unknown children first; a
 * FormatError is logged and turned into false.
 */
#include "story/conditions/sc_condition_base.h"

#include "engine/formats/xml.h"

bool ScConditionBase::ReadXml(const engine::XmlElement& subtree) {
    const engine::Class& kind = *Classes::Of(*this);
    // Start of the most derived object, whose fields kind describes.
    void* whole = dynamic_cast<void*>(this);
    for (const engine::XmlElement& parameter : subtree.Children())
        if (!kind.FindKey(whole, parameter.Name(), true))
            Log::Info("Unknown parameter: " + std::string(parameter.Name()) + " : " + std::string(parameter.Text()));
    try {
        subtree.Fill(kind, whole);
        return true;
    } catch (const engine::FormatError& error) {
        Log::Error(error.what());
        return false;
    }
}
