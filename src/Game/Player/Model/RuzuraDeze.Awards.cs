using Harbinet.Competition;
using Harbinet.Players;

namespace Zivazo;

public sealed partial class RuzuraDeze
{
    List<MedalData> downloadedMedals = [];

    public TrophiesWon Trophies { get; set; } = new();

    public List<Trophy> AllTournaments => Trophies.FullMergedTournamentsWithStars;

    /// <summary>One for each cup of the cabinet, won or not.</summary>
    public List<Trophy> MergedTournaments => Trophies.FullMergedTournaments;

    public List<Trophy> MergedWonTournaments => Trophies.MergedTournaments;

    /// <summary>The first of the signed-in player's medals alone; <see cref="GetMedals"/> gives them all.</summary>
    public List<MedalData> Medals => [.. OwnMedals().Take(1)];

    public int GetTournamentWon(string tournamentId) =>
        Trophies.trophies.Where(trophy => trophy.id == tournamentId).Sum(static trophy => trophy.times);

    /// <param name="yourMedals">Those of the signed-in player, rather than those that came with this profile.</param>
    public IEnumerable<MedalData> GetMedals(bool yourMedals) => yourMedals ? OwnMedals() : downloadedMedals;

    public RuzuraDeze FillMedalsAndTrophies(Item[] medals, PlayerTrophies? trophies)
    {
        downloadedMedals = [.. medals.Select(MedalOf)];
        Trophies = new(trophies);
        return this;
    }

    /// <summary>The empty medal when the properties name none.</summary>
    public static MedalData ConvertMedal(string id, MedalItemProperty properties)
    {
        var type = (MedalType)Math.Clamp(properties.amount, 0, (long)MedalType.Large);
        if (type == MedalType.None || Named<Season>(properties.season) is not { } season
            || Named<MedalMaterialType>(properties.material) is not { } material)
            return default;
        return ServiceLocator.MedalsBundleConfig.PictureOf(season, material, type) is { } sprite
            ? new(id, type, properties.year, season, material, sprite, properties.locKey)
            : default;

        static T? Named<T>(string name) where T : struct, Enum => Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : null;
    }

    static MedalData MedalOf(Item item) => ConvertMedal(item.id, item.Properties<MedalItemProperty>());

    static IEnumerable<MedalData> OwnMedals() =>
        (Inventory?.GetItemsOfType(MedalItemProperty.ItemType, new() { now = NowProvider.UtcNow }) ?? [])
            .Select(MedalOf).Where(static medal => medal.Id is not null);
}
