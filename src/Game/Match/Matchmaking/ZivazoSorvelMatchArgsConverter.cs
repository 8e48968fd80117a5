using System.Globalization;
using Harbinet.Foundation;
using Harbinet.Protocol.Matches;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Multiplayer;

/// <summary>Says to the matchmaker who the player is, and whom they should and shouldn't meet at a table.</summary>
public sealed class ZivazoSorvelMatchArgsConverter : IMatchArgsConverter
{
    const int UsualNumberOfLeagues = 6;

    /// <summary>A match code names no table: reverting takes the one that was converted last.</summary>
    string tableShortCode = "";

    public (string MatchCode, IMatchmakerQuery Query) Convert(MatchArgs matchArgs)
    {
        if (matchArgs is not ZivazoMatchArgs args)
            throw new ArgumentException("Match Args must be an instance of ZivazoMatchArgs", nameof(matchArgs));
        var player = ServiceLocator.RuzuraDeze ?? throw new InvalidOperationException("Nobody is signed in to look for a match.");
        tableShortCode = args.TableShortCode ?? "";
        var query = new MatchmakerQuery(player.UserId).WithPlayers(args.AllowBots ? 2 : 4, 4);
        Describe(query, player);
        AddMatchParams(query, args.GameVariant);
        if (player.IsInClub)
            query.WithoutMatchingUserDataParameter("club.id");
        if (args.BlockUsers)
            ExcludeRepeatedOpponents(query);
        PreferCloseLeagues(query);
        KeepChallengesApart(query, args, player.UserId);
        var matchCode = MatchCode.Of($"{args.GameVariant}", args.TableRange);
        Log.Info($"[MM][CONVERT] matchCode: {matchCode}\n queryString: {query.GetFinalArguments().query}");
        return (matchCode, query);
    }

    public MatchArgs Revert(string matchCode)
    {
        var (gameMode, tableRange) = MatchCode.Read(matchCode);
        return new ZivazoMatchArgs(Enum.Parse<GameMode>(gameMode), tableRange, blockUsers: true, tableShortCode, players: null);
    }

    void Describe(IMatchmakerQuery query, RuzuraDeze player) => query
        .AddStringParameters(MatchProperty.DisplayName, player.Username ?? "")
        .AddNumericParameters("Division", player.Division)
        .AddNumericParameters("division", player.Division)
        .AddNumericParameters("grade", player.Grade)
        .AddNumericParameters("Level", player.Level)
        .AddStringParameters("vipExpireDate", DateTimeUtils.ConvertDateToString(player.VipExpireDate, "yyyy-MM-dd"))
        .AddStringParameters("monthlyPassEndDate", player.MonthlyPassEndDate ?? "")
        .AddStringParameters("extraMonthlyPassEndDate", player.ExtraMonthlyPassEndDate ?? "")
        .AddStringParameters("socialIds", RecordJson.Write(player.SocialNetworks))
        .AddStringParameters("avatarId", player.AvatarId ?? "")
        .AddStringParameters(MatchProperty.Table, tableShortCode)
        .WithNumericParameterInRange("version", 1, 1, 1);

    static void AddMatchParams(IMatchmakerQuery query, GameMode mode)
    {
        foreach (var parameter in ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(mode)?.MatchParams ?? [])
            if (parameter?.Type == MatchParamType.String)
                query.AddStringParameters(parameter.Name, parameter.Value);
            else if (parameter?.Type == MatchParamType.Number
                && long.TryParse(parameter.Value, CultureInfo.InvariantCulture, out var number))
                query.AddNumericParameters(parameter.Name, number);
    }

    static void ExcludeRepeatedOpponents(IMatchmakerQuery query)
    {
        var userIds = MatchmakingIpBlockDataModel.GetBanUserIds();
        foreach (var userId in userIds)
        {
            query.AddQuery(MatchProperty.UserId, userId, QueryFragmentType.Exclude);
            Log.Info($"[MATCH_EXCLUSION] Excluded: {userId}");
        }

        query.ExcludeUsers(userIds);
    }

    /// <summary>Only the widest range stays required; each narrower one is preferred a little more.</summary>
    static void PreferCloseLeagues(IMatchmakerQuery query)
    {
        var leagues = ServiceLocator.UserGradeChampionshipDataHandler.GradesConfig?.Length ?? UsualNumberOfLeagues;
        for (var distance = 0; distance < leagues; distance++)
            query.WithUserDataParameterWithinDelta("league", distance, leagues + 1 - distance);
    }

    static void KeepChallengesApart(IMatchmakerQuery query, ZivazoMatchArgs args, string userId)
    {
        if (args.PartyExclusive)
            query.AddQuery("gameMode", "1", args.Players is null ? QueryFragmentType.Exclude : QueryFragmentType.Must);
        if (args.Players is null)
            return;
        query.AddStringParameters("gameMode", "1").AddStringParameters("challengerId", userId);
        foreach (var (seat, invited) in args.Players.Take(1))
            query.AddStringParameters("challengedId", invited).AddNumericParameters("challengedPosition", seat);
    }
}
