using System.Globalization;
using System.Text.Json;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>How often a player may meet the same opponent before the two are kept apart, and for how long.</summary>
[ConfigType("matchmakingIpBlock")]
public sealed class MatchmakingIpAddressBlockConfig : ConfigObject
{
    public bool enabled;
    public int limit;
    public string expireOffense = "";
    public string expire = "";
    public int maxMatchmakingRetryTimes = 5;
    public int maxBlockedUsers = 10;

    public bool Enabled => enabled;
    public int Limit => limit;
    public TimeSpan ExpireOffense => Span(expireOffense);
    public TimeSpan Expire => Span(expire);
    public int MaxMatchmakingRetryTimes => maxMatchmakingRetryTimes;
    public int MaxBlockedUsers => maxBlockedUsers;

    static TimeSpan Span(string text) => TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var span) ? span : TimeSpan.FromDays(10);
}

public sealed partial class DerivaDezuri
{
    public MatchmakingIpAddressBlockConfig? matchmakingIpAddressBlockConfig;
}

/// <summary>The matches with one opponent since the first of them.</summary>
public sealed class UserMatchCounter
{
    public string id = "";
    public string date = "";
    public int counter;

    public string ID => id;
    public int Counter => counter;
    public DateTime Date => DateTimeUtils.ParseStringToDate(date, "O");

    public void IncreaseCounter() => counter++;

    public override string ToString() => $"ID: {id}, Counter: {counter}, Start: {date}";
}

public sealed class UserMatchCounterListContainer
{
    public List<UserMatchCounter> counters = [];
}

/// <summary>What counting depends on, besides what is kept.</summary>
public interface IMatchmakingIpBlockContext
{
    string? UserId { get; }
    DateTime Now { get; }
    MatchmakingIpAddressBlockConfig? Config { get; }
    Action<AnalyticsEvent> SendEvent { get; }
}

public sealed record MatchmakingIpBlockContext(
    string? UserId, DateTime Now, MatchmakingIpAddressBlockConfig? Config, Action<AnalyticsEvent> SendEvent)
    : IMatchmakingIpBlockContext;

/// <summary>Counts recent opponents on this device, so that the same players don't meet too often.</summary>
public static class MatchmakingIpBlockDataModel
{
    static PersistentString Data => new("[MatchmakingIpBlockDataModel]Data", "{}");

    public static MatchmakingIpBlockContext GetDefaultContext() => new(
        ServiceLocator.RuzuraDeze?.UserId,
        ServiceLocator.NowProvider.UtcNow,
        ServiceLocator.MainConfig.matchmakingIpAddressBlockConfig,
        happened => ServiceLocator.Analytics.SendEvent(happened));

    public static void AddMatchPlayers(IEnumerable<string> userIds, IMatchmakingIpBlockContext? context = null)
    {
        context ??= GetDefaultContext();
        if (context.Config is not { Enabled: true } config)
            return;
        var counters = Load(context.Now, config);
        foreach (var userId in userIds.Where(id => id != context.UserId && !id.StartsWith("bot", StringComparison.Ordinal)))
        {
            counters.TryAdd(userId, new() { id = userId, date = DateTimeUtils.ConvertDateToString(context.Now, "O") });
            var met = counters[userId];
            met.IncreaseCounter();
            Log.Info($"[MATCH_EXCLUSION] after {met}");
            if (met.Counter >= config.Limit)
                context.SendEvent(GameplayBlockmatchmaking.GetWith(met.Date + config.ExpireOffense, config.Limit, userId));
        }

        Save(counters);
    }

    /// <summary>Whom the player should not meet now, the latest first.</summary>
    public static string[] GetBanUserIds(IMatchmakingIpBlockContext? context = null)
    {
        context ??= GetDefaultContext();
        if (context.Config is not { Enabled: true } config)
            return [];
        var banned = Load(context.Now, config).Values.Where(met => met.Counter >= config.Limit);
        return [.. banned.OrderByDescending(met => met.Date).Take(config.MaxBlockedUsers).Select(met => met.ID)];
    }

    static Dictionary<string, UserMatchCounter> Load(DateTime now, MatchmakingIpAddressBlockConfig config)
    {
        try
        {
            return RecordJson.Read<UserMatchCounterListContainer>(Data.Value).counters
                .Where(met => now - met.Date < (met.Counter < config.Limit ? config.Expire : config.ExpireOffense))
                .DistinctBy(met => met.ID)
                .ToDictionary(met => met.ID);
        }
        catch (JsonException error)
        {
            Log.Warning($"[MATCH_EXCLUSION] The stored counts can't be read, and begin anew: {error.Message}");
            return [];
        }
    }

    static void Save(Dictionary<string, UserMatchCounter> counters) =>
        Data.Value = RecordJson.Write(new UserMatchCounterListContainer { counters = [.. counters.Values] });
}
