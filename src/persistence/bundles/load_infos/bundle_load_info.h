#pragma once
#include "engine/text/regex.h"
#include "persistence/bundles/bundle_type.h"
#include "story/conditions/condition_node.h"

using Conditions = std::vector<Ref<ConditionNode>>;

// Describes one bundle, or a family of them: how its file is named, what it holds, and whether it is wanted now.
class IBundleLoadInfo : public Watched {
public:
    static void Describe(ClassInfo<IBundleLoadInfo>&) {}

    virtual const std::string& BundleName() const = 0;
    // Whether there is one for each graphics quality, and one for each way to compress textures.
    virtual bool ShouldUseVariants() const = 0;
    virtual bool ShouldCopyToStreamingAssets() const = 0;
    virtual bool ShouldUseCompressionVariants() const = 0;
    virtual bool Match(std::string_view bundleName) = 0;
    virtual bool IsLocationBundle() const { return BundlesUtils::IsLocationBundle(GetBundleType()); }
    virtual BundleType GetBundleType() const = 0;
    // Asks its conditions each time.
    virtual LoadType GetLoadType() const = 0;
};

// What most kinds have in common: the usual answers, made of fields.
class SimpleBundleLoadInfo : public IBundleLoadInfo {
public:
    static void Describe(ClassInfo<SimpleBundleLoadInfo>& c);

    const std::string& BundleName() const override { return bundleName; }
    bool ShouldUseVariants() const override { return useVariants; }
    bool ShouldCopyToStreamingAssets() const override { return copyToStreamingAssets; }
    bool ShouldUseCompressionVariants() const override { return useCompressionVariants; }
    bool Match(std::string_view name) override { return name == bundleName; }
    BundleType GetBundleType() const override { return bundleType; }
    // Wanted when there are no conditions or one of them holds.
    LoadType GetLoadType() const override;

    std::string bundleName;
    bool useVariants = false, copyToStreamingAssets = false, useCompressionVariants = false;
    BundleType bundleType = BundleType::Location;
    Conditions conditions;
};

// May also be fetched ahead of its time, or be wanted no longer.
class BundleLoadInfo : public SimpleBundleLoadInfo {
public:
    static void Describe(ClassInfo<BundleLoadInfo>& c);
    LoadType GetLoadType() const override;

    Conditions preloadConditions, unloadConditions;
};

// What one feature brings along.
class AdditionalBundleLoadInfo : public SimpleBundleLoadInfo {};

// A hidden-object scene.
class HOBundleLoadInfo : public SimpleBundleLoadInfo {
public:
    HOBundleLoadInfo() { bundleType = BundleType::HO; }
    bool ShouldUseVariants() const override { return false; }
    bool ShouldUseCompressionVariants() const override { return false; }
};

// All bundles in whose names a regular expression finds something. It answers for the one that was matched last.
class FormattedLoadInfo : public SimpleBundleLoadInfo {
public:
    static void Describe(ClassInfo<FormattedLoadInfo>& c);
    bool Match(std::string_view name) override;

    std::string formattedBundleName;

private:
    std::optional<engine::Regex> regex;
};

// Each location has a bundle as it was found, "loc2def", and one as it is repaired, "loc2rep". By where the story is,
// what lies behind the player goes, and what comes next is fetched ahead of its time.
class GeneralLocationBundleLoadInfo : public SimpleBundleLoadInfo {
public:
    bool Match(std::string_view name) override;
    // The first location and what all look like at first.
    bool ShouldCopyToStreamingAssets() const override;
    LoadType GetLoadType() const override;

private:
    int location = 0; // of the one that was matched last
    bool isRepaired = false;
};
