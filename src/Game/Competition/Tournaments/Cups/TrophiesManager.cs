namespace Harbinet.Competition;

public sealed class TrophiesManager : BaseBundleDownloader<TrophiesConfig>
{
    const string DefaultPack = "trophies_v42";

    public override string BundleAssetName =>
        ServiceLocator.MainConfig.bundles_name.trophies is { Length: > 0 } named ? named : DefaultPack;

    public override string DefaultBundleAssetName => DefaultPack;
}

/// <summary>The pictures of the cups, and the pedestals that they stand on.</summary>
public sealed class TrophiesConfig : BaseBundleConfig
{
    public Trophy[] trophies = [];
    public Sprite[] bases = [];

    Dictionary<string, Trophy>? trophiesDictionary;

    /// <summary>By the ids of the cups.</summary>
    public IReadOnlyDictionary<string, Trophy> TrophiesDictionary =>
        trophiesDictionary ??= trophies.ToDictionary(static trophy => trophy.tournamentKey);

    /// <summary>The pedestal of a level: one for every two stars.</summary>
    public Sprite? GetBase(int stars) => stars < 0 ? null : bases.ElementAtOrDefault((stars - 1) / 2);

    public sealed record Trophy(Sprite? trophy, string tournamentKey, int times = 0);
}
