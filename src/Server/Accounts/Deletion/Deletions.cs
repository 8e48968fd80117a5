using Harbinet.AccountDeletion;
using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Clubs;
using Harbinet.Server.Matches;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Server.Accounts;

/// <summary>
/// The days between a player's wish to have everything erased and the erasure. The account can't be played meanwhile, and the player
/// can still think better of it.
/// </summary>
sealed class Deletions : Feature
{
    const string Due = "account deletion";
    const int LongestText = 500;

    static readonly TimeSpan UntilMatchIsOver = TimeSpan.FromMinutes(5);

    /// <summary>What would tie others to somebody who is leaving, or take a payment. The game's start needs much of the rest.</summary>
    static readonly HashSet<string> Closed =
    [
        "Match_Start", MatchCalls.Create, MatchCalls.Search, MatchOps.AddTicket, MatchOps.Join, MatchOps.CreateParty, MatchOps.JoinParty,
        ChallengeCalls.Create, ChallengeCalls.Accept, "Duels_SendDuelRequest", "Duels_SendDuelResponse",
        "Purchasing_StartPurchase", "Store_PurchaseIAP", "Store_PurchaseWithCurrency",
        Harbinet.Sorvel.Chat.ChatSendMessageRequest.Call, "Friends_Add",
        ClubsCalls.Create, ClubsCalls.JoinRequest, ClubsCalls.AcceptShare, "AsyncMatchmaking_JoinEvent", "Tournaments_SubscribeTournament",
    ];

    AccountDeletionConfig config = null!;

    protected internal override void SetUp(Setup setup)
    {
        setup.Check(() =>
            config = Server.Feature<RemoteConfiguration>().Read<AccountDeletionConfig>($"{AccountDeletionConfig.Type}.default"));
        setup.Tables("deletions", """
            create table pending_deletions(
                account text primary key references accounts on delete cascade, id text not null, reason text not null, other text not null,
                created integer not null, due integer not null) without rowid;
            create table erased_accounts(day integer not null, reason text not null);
            """);
        setup.Deadline(Due, CarryOut);
        setup.On<Calling>(call =>
        {
            if (Closed.Contains(call.Name) && Find(call.Player.Id) is not null)
                throw new CallFailed("The account is about to be deleted.", CallFailure.Forbidden);
        });
        setup.On<AppOpened>(opened =>
        {
            // While the feature is off, games let everybody in: whoever comes back plays on.
            if (!config.FeatureEnabled)
                Cancel(opened.Player);
        });
        setup.Command("deletions", "", "why players have had their accounts deleted, and what those who wait for it have written", List);
    }

    [Call(AccountDeletionCall.Check)]
    AccountDeletionResponse Check(Caller player) => Find(player.Id) ?? new();

    /// <summary>A repeat changes nothing of the standing one, whose date the player knows.</summary>
    [Call(AccountDeletionCall.Request)]
    AccountDeletionResponse Request(Caller player, AccountDeletionRequest request)
    {
        if (Find(player.Id) is { } standing)
            return standing;
        if (!config.FeatureEnabled)
            throw new CallFailed("Accounts can't be deleted here.", CallFailure.Forbidden);
        if (!Enum.GetNames<DeletionReason>().Contains(request.reason))
            throw new CallFailed($"There is no reason \"{request.reason}\".");
        if (Server.Feature<LiveMatches>().IsPlaying(player.Id))
            throw new CallFailed("A match is still running.", AccountDeletionCall.MatchRuns);
        var clubs = Server.Feature<ClubRegister>();
        if (clubs.MembershipOf(player.Id)?.Role == ClubRegister.Owner && clubs.CountOf(player.Club()!.Id) > 1)
            throw new CallFailed("The club needs another owner first.", CallFailure.Forbidden);

        var (id, due, text) = (Server.NewId(), Server.Now + config.DeletionDelay, PlayerNames.Cut(request.other, LongestText));
        Server.Database.Execute($"insert into pending_deletions values({player.Id}, {id}, {request.reason}, {text}, {Server.Now}, {due})");
        Server.Deadlines.Store(Due, player.Id, due);
        player.SendAway(ownToo: false);
        return Find(player.Id)!;
    }

    [Call(AccountDeletionCall.Cancel)]
    void Cancel(Caller player)
    {
        Server.Database.Execute($"delete from pending_deletions where account = {player.Id}");
        Server.Deadlines.Drop(Due, player.Id);
    }

    AccountDeletionResponse? Find(string account) =>
        Server.Database.Query<(string Id, long Created, long Due)>(
            $"select id, created, due from pending_deletions where account = {account}") is [var row]
            ? new(row.Id, new(row.Due, DateTimeKind.Utc), new(row.Created, DateTimeKind.Utc))
            : null;

    /// <summary>Runs again at once until all sockets are closed: features take leave of them while the account is still there.</summary>
    void CarryOut(string account)
    {
        if (Server.Database.First<string>($"select reason from pending_deletions where account = {account}") is not { } reason)
            return;
        if (Server.Connections.IsOnline(account))
        {
            Server.Player(account).SendAway(ownToo: true);
            Server.Deadlines.Store(Due, account, Server.Now);
        }
        else if (Server.Feature<LiveMatches>().IsSeated(account))
            Server.Deadlines.Store(Due, account, Server.Now + UntilMatchIsOver);
        else
        {
            Server.Database.Execute($"insert into erased_accounts values({Server.Now.Date}, {reason})");
            Server.Feature<Erasure>().Erase(Server.Player(account));
        }
    }

    string List(CommandLine _)
    {
        var months = Server.Database.Query<(long Day, string Reason)>($"select day, reason from erased_accounts order by day desc")
            .GroupBy(static row => $"{new DateTime(row.Day):yyyy-MM}")
            .Select(static month => $"{month.Key}  {string.Join(", ", month.CountBy(static row => row.Reason).Select(static reason => $"{reason.Key}: {reason.Value}"))}");
        var waiting = Server.Database.Query<(string Account, long Due, string Reason, string Other)>(
                $"select account, due, reason, other from pending_deletions order by due")
            .Select(row => $"until {new DateTime(row.Due):yyyy-MM-dd}  {Support.Moderation.Describe(Server.Player(row.Account))}  {row.Reason}  {row.Other.ForTerminal()}");
        return string.Join('\n', months.Concat(waiting).DefaultIfEmpty("Nobody has asked for it."));
    }
}
