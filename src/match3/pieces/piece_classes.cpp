#include "match3/pieces/piece_classes.h"

void Match3Engine::AddPieceClasses() {}
