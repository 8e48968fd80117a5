using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Events;

namespace Zivazo;

/// <summary>The player's scratch tickets, and the way to take one. The server has drawn the next prize of each kind ahead.</summary>
public sealed class ScratchTicketHelper
{
    const string MetagameType = "scratch_ticket";

    const double SecondsBetweenTries = 3;

    public static readonly Dictionary<ScratchTicketType, string> TypeToShortcodeMap = new()
    {
        [ScratchTicketType.LOW] = "ScratchTicketLow",
        [ScratchTicketType.MEDIUM] = "ScratchTicketMedium",
        [ScratchTicketType.HIGH] = "ScratchTicketHigh",
    };

    bool _isReady;

    public event Action? onTicketCountChanged;

    public enum ScratchTicketType { LOW = 0, MEDIUM = 1, HIGH = 2 }

    public static ScratchTicketHelper Instance => ServiceLocator.Kept<ScratchTicketHelper>();

    /// <summary>The first reading tells all listeners the counts.</summary>
    public bool isReady
    {
        get
        {
            if (!_isReady)
            {
                _isReady = true;
                onTicketCountChanged?.Invoke();
            }

            return _isReady;
        }
    }

    /// <summary>A ticket is on its way to the server, or the next prize on its way back.</summary>
    public bool IsScratching { get; private set; }

    /// <summary>The player's tickets of all kinds together.</summary>
    public long GetOwnedVG() => TypeToShortcodeMap.Keys.Sum(GetOwnedVG);

    public long GetOwnedVG(ScratchTicketType ticketType) => Balances.Of("currency." + GetShortCode(ticketType));

    public string? GetShortCode(ScratchTicketType ticketType) => TypeToShortcodeMap.GetValueOrDefault(ticketType);

    public RuzuraDeze.Currencies GetPrize(ScratchTicketType ticketType) =>
        ServiceLocator.RuzuraDeze?.GetSpecialTickets(GetShortCode(ticketType)) ?? default;

    public string[]? GetPurchasablePacks(ScratchTicketType ticketType) => ticketType switch
    {
        ScratchTicketType.LOW => ServiceLocator.MainConfig.freeTickets.scratchTicketLowPurchasables,
        ScratchTicketType.MEDIUM => ServiceLocator.MainConfig.freeTickets.scratchTicketMediumPurchasables,
        ScratchTicketType.HIGH => ServiceLocator.MainConfig.freeTickets.scratchTicketHighPurchasables,
        _ => throw new ArgumentOutOfRangeException(nameof(ticketType), ticketType, "There are low, medium and high tickets."),
    };

    public UserCtx_Tickets GetTicketsCtx() =>
        new(high: GetOwnedVG(ScratchTicketType.HIGH), low: GetOwnedVG(ScratchTicketType.LOW), medium: GetOwnedVG(ScratchTicketType.MEDIUM));

    public void MissionTicketUpdate() => onTicketCountChanged?.Invoke();

    /// <param name="sign">The symbol on the ticket.</param>
    /// <param name="callback">Called when the next prize is known.</param>
    public void Scratch(ScratchTicketType ticketType, string sign, Action? callback)
    {
        var subtype = PrefixOf(ticketType) + sign.ToLowerInvariant();
        ServiceLocator.Analytics.SendEvent(MetagamePlay.GetWith(subtype, MetagameType), Feature.Tickets);
        ServiceLocator.AnalyticsWrapper.MetaGamePlay(MetagameType);
        IsScratching = true;
        ServerEventHandler.GetEvent<ScratchTicketEventDataInput, ScratchTicketEventDataOutput>()
            .Then(answer =>
            {
                ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(subtype, MetagameType), Feature.Tickets, answer.TransactionDelta);
                onTicketCountChanged?.Invoke();
                LearnPrizes(callback);
            })
            .Catch(error =>
            {
                // The ticket is still there, with the same prize, unless only the answer got lost.
                LearnPrizes(null);
                CallFailures.Tell(error, "prize_not_collected");
            })
            .Send(new() { VgoodShortCode = GetShortCode(ticketType) ?? "" });
    }

    /// <summary>Tries until it works: no ticket can be taken before.</summary>
    void LearnPrizes(Action? callback) => Services.Get<ISorvelRuntimeDataService>().Load<RuzuraDeze.TicketPrizes>(
        _ =>
        {
            IsScratching = false;
            callback?.Invoke();
        },
        failed: _ => Tweens.Call(SecondsBetweenTries, () => LearnPrizes(callback)));

    static string PrefixOf(ScratchTicketType ticketType) => ticketType switch
    {
        ScratchTicketType.LOW => "low_",
        ScratchTicketType.MEDIUM => "medium_",
        ScratchTicketType.HIGH => "high_",
        _ => "",
    };
}
