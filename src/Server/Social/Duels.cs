using Harbinet.Server.Matches;
using Harbinet.Server.Tables;
using Harbinet.Social;
using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Social;

/// <summary>
/// Matches with a friend or club mate as partner, against whoever else is there. A duel is known by its table, and nobody sits
/// down at one who wasn't invited or didn't invite. Each partner pays for and wins at a stake of their own.
/// </summary>
sealed class Duels : Feature
{
    const string Event = "duels";
    const string HappyHour = "duelHappyHour";
    const int MostRecentFriends = 5;

    DuelConfig rules = new();

    Calendar Calendar => Server.Feature<Calendar>();

    /// <summary>Whether a victory in a match that began then is one of those that count in its happy hour.</summary>
    public bool Contributes(Caller player, DateTime began) =>
        HappyHourAt(began) is { } hour && player.Record<DuelRecord>() is var record
        && (hour.Number > record.happyHour || (hour.Number == record.happyHour && record.won < rules.maxContributingMatches));

    protected internal override void SetUp(Setup setup)
    {
        var file = Server.Catalogue.Read<DuelsFile>(DuelsFile.Name);
        rules = new()
        {
            maxContributingMatches = file.maxContributingMatches,
            allowBots = file.allowBots,
            tableOverrides = DuelTables.Offered(Server.Feature<TableCatalogue>().Tables),
        };
        // Games read one or the other, as their build says.
        setup.Config("duels", "default", rules);
        setup.Config("duels", "dev", rules);
        // Former versions kept the partners in the record.
        setup.Tables("duels", """
            create table duel_partners(
                account text not null references accounts on delete cascade, partner text not null references accounts on delete cascade,
                at integer not null, primary key(account, partner)) without rowid;
            create index duel_partners_by_partner on duel_partners(partner);
            insert into duel_partners select account, value, -key from records, json_each(records.json, '$.recentFriends')
                where kind = 'DuelRecord' and exists(select 1 from accounts where id = value);
            update records set json = json_remove(json, '$.recentFriends') where kind = 'DuelRecord';
            """);
        setup.Module(DuelsData.Module, player => Calendar.IsOpenFor(player, Event) ? StateOf(player) : null);
        setup.On<MatchAdmission>(admission =>
        {
            if (admission.Table.IsForDuels() && !IsInvited(admission))
                admission.Refuse("notInvited");
        });
        setup.On<MatchStarted>(started =>
        {
            if (started.Table.IsForDuels()
                && Server.Feature<LiveMatches>().Find(started.Match.matchId)?.InvitationOf(started.Player.Id) is { } invitation)
                Remember(started.Player.Id, invitation.PartnerOf(started.Player.Id));
        });
        setup.On<MatchEnded>(Count);
    }

    [Call("Duels_SendDuelRequest")]
    Duels_GenericEventDataOutput Ask(Caller player, Duels_SendDuelRequestEventDataInput request)
    {
        Calendar.Demand(player, Event);
        if (!IsPlayableAt(Server.Now))
            throw new Refusal("duelsClosed");
        if (Server.FindPlayer(request.OtherUserId) is not { } other || !player.TieTo(other).MayMeet)
            throw new Refusal("notAcquainted") { Toast = "challengeRefused" };
        if (player.IsBannedFrom(BanType.PlayWithFriend) || other.IsBannedFrom(BanType.PlayWithFriend))
            throw new Refusal("banned");
        if (!Calendar.IsOpenFor(other, Event))
            throw new Refusal("duelsLockedForOther") { Toast = "duel_locked_for_other" };
        return AnswerTo(player);
    }

    /// <summary>Games send this when they accept. What follows is the challenge's affair.</summary>
    [Call("Duels_SendDuelResponse")]
    Duels_GenericEventDataOutput Accept(Caller player, Duels_SendDuelResponseEventDataInput _) => AnswerTo(player);

    [Call("Duels_SetTutorialDone")]
    Duels_GenericEventDataOutput SetTutorialDone(Caller player)
    {
        Calendar.Demand(player, Event);
        player.Record<DuelRecord>().tutorialDone = true;
        return AnswerTo(player);
    }

    /// <summary>Whether a challenge leads to this seat that was made while there were duels. They may be over by now.</summary>
    bool IsInvited(MatchAdmission admission) =>
        Server.Feature<LiveMatches>().Find(admission.Request.matchId)?.InvitationOf(admission.Player.Id) is { } invitation
        && IsPlayableAt(invitation.Made);

    void Count(MatchEnded ended)
    {
        if (!ended.Table.IsForDuels() || ended.Result.result != MatchResult.Won || !Contributes(ended.Player, ended.Match.started))
            return;
        var (record, hour) = (ended.Player.Record<DuelRecord>(), HappyHourAt(ended.Match.started)!.Number);
        (record.happyHour, record.won) = (hour, hour == record.happyHour ? record.won + 1 : 1);
    }

    bool IsPlayableAt(DateTime moment) => Calendar.At(Event, moment).Play.Holds(moment);

    Edition? HappyHourAt(DateTime moment) => Calendar.At(HappyHour, moment) is var hour && hour.Play.Holds(moment) ? hour : null;

    /// <summary>
    /// Games show the duels as soon as they hear when they are; an acceptance comes also from a player who hasn't reached them.
    /// </summary>
    Duels_GenericEventDataOutput AnswerTo(Caller player) =>
        Calendar.IsOpenFor(player, Event) ? RecordJson.Convert<Duels_GenericEventDataOutput>(StateOf(player)) : new();

    DuelsData StateOf(Caller player)
    {
        var (edition, record) = (Calendar.At(Event), player.Record<DuelRecord>());
        return new()
        {
            Edition = edition.Id,
            // Games take the first that fits.
            Phases =
            [
                .. HappyHoursIn(edition).Select(static hour => Phase(DuelPhaseType.Contributable, hour.Play)),
                Phase(DuelPhaseType.Playable, edition.Play),
                Phase(DuelPhaseType.Visible, edition.Visible),
            ],
            MatchWon = HappyHourAt(Server.Now)?.Number == record.happyHour ? record.won : 0,
            TutorialDone = record.tutorialDone,
            RecentFriends = [.. PartnersOf(player.Id)],
        };
    }

    List<string> PartnersOf(string account) =>
        Server.Database.Query<string>(
            $"select partner from duel_partners where account = {account} order by at desc limit {MostRecentFriends}");

    void Remember(string account, string partner)
    {
        Server.Database.Execute(
            $"insert into duel_partners values({account}, {partner}, {Server.Now}) on conflict do update set at = excluded.at");
        Server.Database.Execute($"""
            delete from duel_partners where account = {account} and partner in
                (select partner from duel_partners where account = {account} order by at desc limit -1 offset {MostRecentFriends})
            """);
    }

    IEnumerable<Edition> HappyHoursIn(Edition duels)
    {
        for (var hour = Calendar.At(HappyHour, duels.Start); hour.Start < duels.End; hour = Calendar.Of(HappyHour, hour.Number + 1))
            yield return hour;
    }

    static DuelTimeWindowPhase Phase(DuelPhaseType type, Window window) =>
        new() { id = type.ToString(), start = Window.Write(window.Start), end = Window.Write(window.End) };

    sealed class DuelRecord
    {
        public bool tutorialDone;

        /// <summary>The number of the last happy hour with a victory, and how many there were.</summary>
        public int happyHour = -1;

        public int won;
    }
}
