#pragma once
#include "prelude.h"

// On the template of a piece: the names of what is heard of it. An empty one is silent.
//     with="TileAudioFXData" TileAudioFXData.click="TileTap" TileAudioFXData.crush="tile_nut"
class TileAudioFXData : public Component {
public:
    static void Describe(ClassInfo<TileAudioFXData>& c) {
        c.Base<Component>();
        FIELDS(c, appear, click, match, move, crush, collect);
    }
    const std::string& AppearClipName() const { return appear; }
    const std::string& ClickClipName() const { return click; }
    const std::string& MatchClipName() const { return match; }
    const std::string& MoveClipName() const { return move; }
    const std::string& CrushClipName() const { return crush; }
    const std::string& CollectClipName() const { return collect; } // when it arrives at its goal

    std::string appear, click, match, move, crush, collect;
};
