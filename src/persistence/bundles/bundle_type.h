#pragma once

// What a bundle holds.
enum class BundleType { Location, Dialogue, Common, Fonts, Comics, HO };
