#pragma once
#include "prelude.h"

#include <string_view>

// What a bundle holds.
enum class BundleType { Location, Dialogue, Common, Fonts, Comics, HO };
inline void Describe(EnumNames<BundleType>& e) {
    e.Add("Location", BundleType::Location).Add("Dialogue", BundleType::Dialogue).Add("Common", BundleType::Common);
    e.Add("Fonts", BundleType::Fonts).Add("Comics", BundleType::Comics).Add("HO", BundleType::HO);
}

// What is to happen with a bundle now.
enum class LoadType { Load, Unload, Preload };

// Which pictures this device gets.
enum class AssetBundlesVariant { GraphicsHD, GraphicsSD };
inline void Describe(EnumNames<AssetBundlesVariant>& e) {
    e.Add("GraphicsHD", AssetBundlesVariant::GraphicsHD).Add("GraphicsSD", AssetBundlesVariant::GraphicsSD);
}

// The bundle list knows a bundle by its name with suffixes for its variants, "base_ui~hd^1"; everybody else asks for
// "base_ui".
namespace BundlesUtils {
std::string RemoveBundleNameVariant(std::string_view bundleName);
bool IsLocationBundle(BundleType bundleType);
} // namespace BundlesUtils
