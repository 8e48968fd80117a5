using Harbinet.Foundation.Async;

namespace Harbinet.ClubWars;

/// <summary>The features that only members of a club can enter.</summary>
public enum GenericClubSubscriptionPresets
{
    ClubWar = 0,
}

/// <param name="preset">Whose invitation the panel shows.</param>
public sealed class GenericClubSubscriptionSceneContext(GenericClubSubscriptionPresets preset) : ISceneContext
{
    public readonly GenericClubSubscriptionPresets preset = preset;
}

/// <summary>What the panel that invites to a club knows of one feature.</summary>
public interface IFeaturePreset
{
    GenericClubSubscriptionPresets preset { get; }
    string TabTitleKey { get; }
    string InfoSceneName { get; }

    /// <summary>Where a player goes who has joined a club.</summary>
    string OnSubscriptionSceneDestinationName { get; }

    bool IsInfoSceneFromBundle { get; }

    BundleGroup BundleSceneGroup { get; }

    /// <summary>Brings the feature's data up to date for a new member.</summary>
    Promise Reload();
}

/// <summary>A preset whose values are set by its scene.</summary>
public abstract class GenericSubscriptionPreset : Component, IFeaturePreset
{
    public GenericClubSubscriptionPresets _preset;
    public string _tabTitleKey = "";
    public bool _isInfoSceneFromBundle;
    public BundleGroup _bundleSceneGroup;
    public string _infoSceneName = "", _onSubscriptionSceneDestinationName = "";

    public GenericClubSubscriptionPresets preset => _preset;
    public string TabTitleKey => _tabTitleKey;
    public string InfoSceneName => _infoSceneName;
    public string OnSubscriptionSceneDestinationName => _onSubscriptionSceneDestinationName;
    public bool IsInfoSceneFromBundle => _isInfoSceneFromBundle;
    public BundleGroup BundleSceneGroup => _bundleSceneGroup;

    public abstract Promise Reload();
}

/// <summary>The war's own screen fetches what it needs, so nothing is waited for.</summary>
public sealed class ClubWarSubscriptionPreset : GenericSubscriptionPreset
{
    public override Promise Reload() => Promise.Fulfilled();
}
