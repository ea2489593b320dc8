#pragma once
#include "prelude.h"

// Information for the log, sorted by colour. Only an editor would show the colours.
namespace ColorDebug {
inline void Red(std::string_view text) { Log::Info(text); }
inline void RedSolid(std::string_view text) { Log::Info(text); }
inline void Blue(std::string_view text) { Log::Info(text); }
inline void BlueSolid(std::string_view text) { Log::Info(text); }
inline void Green(std::string_view text) { Log::Info(text); }
inline void GreenSolid(std::string_view text) { Log::Info(text); }
inline void Orange(std::string_view text) { Log::Info(text); }
inline void OrangeSolid(std::string_view text) { Log::Info(text); }
inline void Purple(std::string_view text) { Log::Info(text); }
inline void PurpleSolid(std::string_view text) { Log::Info(text); }
} // namespace ColorDebug
