using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Social;

/// <summary>The duels: when they can be played, how the player stands, and at which tables.</summary>
public sealed class DuelsDataGetter() : BaseRunTimeTypedDataGetter<DuelsData>(DuelsData.Module)
{
    /// <summary>The look that all duel tables get; without one each has that of its material.</summary>
    public TableLook? duelTableScript;

    IDuelsData? _data;
    DateTime heardAt;

    /// <summary>Nothing until the duels are open for the player.</summary>
    public new IDuelsData? Data => _data;

    public DuelConfig? Config => Array.Find(ServiceLocator.MainConfig.duelConfigs, static config =>
        config.ConfigName == (Services.GetIfRegistered<ISorvelClient>() is { IsLive: false } ? "dev" : "default"));

    public DuelTimeWindowPhase? CurrentPhase => Array.Find(Phases, static phase => phase.Start <= Now && Now < phase.End);

    public DuelTimeWindowPhase? NextContributablePhase =>
        Array.Find(Phases, static phase => phase.Id == DuelPhaseType.Contributable && phase.Start > Now);

    public DateTime? EventEndDate => PlayablePhases.Max(static phase => (DateTime?)phase.End);

    public DataRenewal<DuelsData> Renewal => field ??= new(this, _ => EventEndDate ?? DateTime.MinValue);

    internal DuelTimeWindowPhase[] Phases => _data?.Phases ?? [];

    internal IEnumerable<DuelTimeWindowPhase> PlayablePhases =>
        Phases.Where(static phase => phase.Id is DuelPhaseType.Playable or DuelPhaseType.Contributable);

    /// <summary>A victory counts in the running happy hour.</summary>
    public bool DoesVictoryCount =>
        CurrentPhase is { Id: DuelPhaseType.Contributable } && Config is { } config && VictoriesCounted < config.maxContributingMatches;

    /// <summary>In the running happy hour. The last answer may tell of a former one.</summary>
    public int VictoriesCounted => CurrentPhase is { } phase && phase.Start <= heardAt ? _data?.MatchWon ?? 0 : 0;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    /// <summary>The duel tables where the player may sit down.</summary>
    public GameTable[] GetUnlockedTablesForMode(GameMode gameMode)
    {
        GameTable[] tables =
        [
            .. (Config?.tableOverrides ?? [])
                .Select(place => gameMode == GameMode.Coinche ? place.coincheTableId : place.zivazoTableId)
                .Where(static code => code.Length > 0).Select(ServiceLocator.GameTableCollection.Get).OfType<GameTable>(),
        ];
        foreach (var table in tables)
            table.TableTemplate = duelTableScript;
        return Array.FindAll(tables, static table => table.HasStateFeature(TableStateFeature.Unlocked));
    }

    /// <summary>
    /// The dearest table that the player can afford several times, else the cheapest that can be afforded at all. -1 without tables.
    /// </summary>
    public int FindTableIndexToCenter(GameMode gameMode)
    {
        var tables = GetUnlockedTablesForMode(gameMode);
        var affordable = Array.FindAll(tables, IsTablePlayable);
        var timeouts = ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(gameMode);
        var (byCoins, byTokens) = (timeouts?.CenterOnTablePlayableTimesByCoins ?? 1, timeouts?.CenterOnTablePlayableTimesByTokens ?? 1);
        var chosen = affordable.Where(table => IsTablePlayableTimes(table, byCoins, byTokens)).MaxBy(static table => table.DivisionMaterial)
            ?? affordable.MinBy(static table => table.DivisionMaterial)
            ?? tables.FirstOrDefault();
        return Array.FindIndex(tables, table => table.ShortCode == chosen?.ShortCode);
    }

    public bool IsTablePlayable(GameTable table) => IsTablePlayableTimes(table, 1, 1);

    public bool IsTablePlayableTimes(GameTable table, float byCoins, float byTokens) =>
        ServiceLocator.RuzuraDeze is { } player && table.CoinCost * byCoins <= player.Coins && table.TokenCost * byTokens <= player.Tokens
        && table.HasStateFeature(TableStateFeature.Unlocked);

    public void SetTutorialDone(Action? callback = null) => Change(new Duels_SetTutorialDoneEventDataInput(), callback);

    /// <summary>Whether that player may be invited.</summary>
    public async Task<bool> SendDuelRequest(string otherUserId)
    {
        try
        {
            var answer = await ServerEventHandler.CallEventAsync<Duels_SendDuelRequestEventDataInput, Duels_GenericEventDataOutput>(
                new() { OtherUserId = otherUserId });
            return string.IsNullOrEmpty(answer.Error?.id);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            CallFailures.Tell(error);
            return false;
        }
    }

    public void SendDuelResponse(string otherUserId) =>
        Change(new Duels_SendDuelResponseEventDataInput { OtherUserId = otherUserId }, null);

    protected override void OnDataReceived(DuelsData data) => Take(data);

    void Take(IDuelsData data) => (_data, heardAt) = (data, Now);

    void Change<T>(T request, Action? callback) where T : BaseDataInput => ServerEventHandler.GetEvent<T, Duels_GenericEventDataOutput>()
        .Then(answer =>
        {
            // A refusal comes without the data.
            if (string.IsNullOrEmpty(answer.Error?.id))
                Take(answer);
            callback?.Invoke();
        })
        .Send(request);
}
