namespace Harbinet.MiniGames;

/// <summary>How Deruv Ezodu stands for the player. Each state is a class of its own.</summary>
public interface ICoinsFeverClientData
{
    string EventId { get; set; }

    int CoinsSpentSegment { get; set; }
}

public sealed class CoinsFeverInactiveData : ICoinsFeverClientData
{
    public string EventId { get; set; } = "";

    public int CoinsSpentSegment { get; set; }

    public override string ToString() => nameof(CoinsFeverInactiveData);
}

/// <summary>A state that lasts for a span of the event.</summary>
public abstract class CoinsFeverWindowData(CoinsFeverDataOutput data) : ICoinsFeverClientData
{
    public string EventId { get; set; } = data.eventId;

    public DateTimeInterval Window { get; } =
        (data.window ?? throw new ArgumentException($"The state {data.state} has no window.", nameof(data))).ToDateTimeInterval();

    public int ExtensionCounter { get; } = data.extensionCounter;

    public int CoinsSpentSegment { get; set; } = data.coinsSpentSegment;

    public override string ToString() =>
        $"{GetType().Name}(EventId: {EventId}, Window: {Window}, ExtensionCounter: {ExtensionCounter}, CoinsSpentSegment: {CoinsSpentSegment})";
}

public sealed class CoinsFeverPlayableData(CoinsFeverDataOutput data) : CoinsFeverWindowData(data);

public sealed class CoinsFeverWaitingData(CoinsFeverDataOutput data) : CoinsFeverWindowData(data);

public sealed class CoinsFeverExtendableData(CoinsFeverDataOutput data) : CoinsFeverWindowData(data);

public sealed class CoinsFeverExtendedData(CoinsFeverDataOutput data) : CoinsFeverWindowData(data)
{
    public DateTime ExtensionEndDate { get; } = DateTimeUtils.ParseStringToDate(data.extensionEndDate, "O");

    public override string ToString() => $"{base.ToString()[..^1]}, ExtensionEndDate: {ExtensionEndDate:O})";
}

public sealed class CoinsFeverCustomData(CoinsFeverDataOutput data) : ICoinsFeverClientData
{
    public string EventId { get; set; } = data.eventId;

    public int CoinsSpentSegment { get; set; } = data.coinsSpentSegment;

    public DateTime EndDate { get; } = DateTimeUtils.ParseStringToDate(data.endDate, "O");

    public override string ToString() =>
        $"CoinsFeverCustomData(EventId: {EventId}, CoinsSpentSegment: {CoinsSpentSegment}, EndDate: {EndDate:O})";
}

static class CoinsFeverClientDataExtension
{
    public static ICoinsFeverClientData ToClientData(this CoinsFeverDataOutput data) =>
        data.state.ToEnum<CoinsFeverState>(ignoreCase: true) switch
        {
            CoinsFeverState.Playable => new CoinsFeverPlayableData(data),
            CoinsFeverState.Waiting => new CoinsFeverWaitingData(data),
            CoinsFeverState.Extendable => new CoinsFeverExtendableData(data),
            CoinsFeverState.Extended => new CoinsFeverExtendedData(data),
            CoinsFeverState.Custom => new CoinsFeverCustomData(data),
            _ => new CoinsFeverInactiveData(),
        };

    extension(ICoinsFeverClientData? data)
    {
        /// <summary>Tables pay more.</summary>
        public bool IsRunning => data is CoinsFeverPlayableData or CoinsFeverExtendedData or CoinsFeverCustomData;

        /// <summary>When the server has other news; never for a player who hasn't got so far.</summary>
        public DateTime? End => data switch
        {
            CoinsFeverExtendedData extended => extended.ExtensionEndDate,
            CoinsFeverWindowData other => other.Window.To,
            CoinsFeverCustomData own => own.EndDate,
            _ => null,
        };

        public bool IsValidAt(DateTime now) => data switch
        {
            CoinsFeverWindowData inSpan => inSpan.Window.Contains(now),
            CoinsFeverCustomData own => now < own.EndDate,
            _ => data is not null,
        };
    }
}
