#pragma once
#include "engine/formats/xml.h"
#include "match3/levels/level_data.h"

// Reads the files of match-3. What is broken, or no level that can be played, throws engine::FormatError.
namespace Match3Engine::LevelLoaderXML {

engine::XmlElement RootOf(std::string_view xml);

// The balance, or the scheme.
template <class T> T Load(std::string_view xml) {
    T record;
    RootOf(xml).Fill(record);
    return record;
}

// A level, checked. Its weights are the normal ones.
Shared<FieldData> LoadLevel(std::string_view xml);
// Fills short rows up with holes. What else is wrong is refused with the name of its cell, so that the board can trust
// its level: colours and numbers out of range, pieces over holes or over each other, gravity that runs in a ring.
void Check(FieldData& level);

} // namespace Match3Engine::LevelLoaderXML
