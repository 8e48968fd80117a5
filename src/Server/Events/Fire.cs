using Harbinet.Events;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Server.Home;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Events;

/// <summary>The player has bought more time for the running short events.</summary>
public sealed record ShortEventExtended(Caller Player, TimeSpan By);

/// <summary>
/// The fire that victories in a row light, and the club chest's happy hours beside it. A match takes the streak along when it starts
/// and brings it back when it ends, so leaving one loses it.
/// </summary>
public sealed class Fire : Feature
{
    const string Entry = "fire", File = "fire", Mission = "fireStreak";
    const string Streak = PlayerKeys.ShortEventWinStreak;
    const string Extension = "shortEvent.extension.";
    const string NoTournament = "-";

    FireFile file = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    /// <summary>What the running event adds to the player's points for the club's chest: 1 doubles them.</summary>
    public float ClubChestBonus(Caller player) => IsRunningFor(player) ? Of(file.clubChest, player) : 0;

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<FireFile>(File);
        if (file.coins is [] || file.clubChest is [])
            throw Catalogue.Fault(File, "coins", "each event needs a multiplier");
        setup.Mission(File, Mission, file.streak);
        setup.Module(ShortEvents.Module, DataOf);
        setup.Reward(Extension, Extend, static id => Duration.Parse(id[Extension.Length..]) > TimeSpan.Zero);
        foreach (var (time, tokens) in file.extensions)
            setup.Feature<Shop>().Add(new PurchasableEntry
            {
                id = IdOf(time),
                tags = ["OpenApp", "ShortEventExtension"],
                feature = nameof(FeatureBlockList.shortEvents),
                costs = [Amounts.Cost(Goods.Tokens, tokens)],
                rewards = [Amounts.Reward(Extension + time, 1)],
                IsAllowed = player => IsRunningFor(player) && ProgressOf(player).extension == "",
            });
        setup.On<MatchAdmission>(admission =>
        {
            if (Counts(admission.Player, admission.Table, admission.Request.tournamentId, admission.Request.eventId)
                && admission.Player.Data.Number(Streak) >= file.streak.target)
                admission.CoinsFactor += Of(file.coins, admission.Player);
        });
        setup.On<MatchStarted>(Begin);
        setup.On<MatchEnded>(ended => End(ended.Player, ended.Match, ended.Result.result));
        setup.On<MatchAnnulled>(annulled => End(annulled.Player, annulled.Match, MatchResult.Draw));
    }

    static string IdOf(string time) => $"fireExtension{time}";

    static float Of(float[] multipliers, Caller player) => multipliers.Nearest(player.Grade());

    /// <summary>Only the chooser's own tables light the fire, and none without a stake: games say nothing of it there.</summary>
    bool Counts(Caller player, TableConfig table, string? tournament, string? specialEvent) =>
        table.chooseTableOrder >= 0 && table.Costs.Any(static cost => cost.IsCurrency())
        && (tournament is null or "" or NoTournament) && string.IsNullOrEmpty(specialEvent) && IsRunningFor(player);

    void Begin(MatchStarted started)
    {
        var (player, match) = (started.Player, started.Match);
        if (!Counts(player, started.Table, match.tournamentId, match.eventId))
            return;
        ProgressOf(player).streaks[match.matchId] = player.Data.Number(Streak);
        player.Data.Set(Streak, 0);
    }

    /// <summary>Adds the streak to what may have been won on another device meanwhile.</summary>
    void End(Caller player, MatchEntry match, MatchResult result)
    {
        if (ProgressOf(player).streaks.Remove(match.matchId, out var streak) && result is MatchResult.Won or MatchResult.Draw)
            player.Data.Set(Streak, player.Data.Number(Streak) + streak + (result == MatchResult.Won ? 1 : 0));
    }

    RewardAmount[] Extend(Caller player, RewardAmount reward, string because)
    {
        var time = reward.id[Extension.Length..];
        ProgressOf(player).extension = time;
        Server.Raise(new ShortEventExtended(player, Duration.Parse(time)));
        return [reward];
    }

    bool IsRunningFor(Caller player) => Calendar.IsOpenFor(player, Entry) && PlayOf(player).Holds(Server.Now);

    Window PlayOf(Caller player) =>
        Calendar.At(Entry).Play is var play && ProgressOf(player).extension is { Length: > 0 } extension
            ? play with { End = play.End + Duration.Parse(extension) }
            : play;

    /// <summary>Each event begins without a streak.</summary>
    FireProgress ProgressOf(Caller player) => Calendar.Record<FireProgress>(player, Entry, (_, _) => player.Data.Set(Streak, 0));

    ShortEvents? DataOf(Caller player)
    {
        if (!Calendar.IsOpenFor(player, Entry))
            return null;
        var hasClubs = Server.Feature<FeatureSwitches>().IsOn(player, nameof(FeatureBlockList.clubs));
        return new()
        {
            _id = Entry,
            events =
            [
                DataOf(player, ShortEventType.ShortEventCoins, file.coins),
                .. hasClubs ? [DataOf(player, ShortEventType.ShortEventClubChest, file.clubChest)] : Array.Empty<ShortEventData>(),
            ],
        };
    }

    ShortEventData DataOf(Caller player, ShortEventType type, float[] multipliers)
    {
        var (edition, play) = (Calendar.At(Entry), PlayOf(player));
        return new()
        {
            eventId = type.ToString(),
            phases = [new Window(edition.Announced, edition.Start).ToPhase("Visibility"),
                play.ToPhase("Play"), new Window(play.End, edition.Gone).ToPhase("Redeem")],
            multipliers = multipliers,
            missionId = Mission,
            extensionPurchasableIds = [.. file.extensions.Keys.Select(IdOf)],
            isExtended = ProgressOf(player).extension != "",
        };
    }

    sealed class FireProgress : EditionRecord
    {
        /// <summary>The streak that each open match has taken along, by the match's id.</summary>
        public Dictionary<string, long> streaks = [];

        /// <summary>The time that was bought; empty until then.</summary>
        public string extension = "";
    }

    sealed class FireFile
    {
        public MissionNormalConfig streak = new();
        public float[] coins = [], clubChest = [];
        public Dictionary<string, long> extensions = [];
    }
}
