using static Harbinet.MiniGames.TicketSectionClickedEvent;
using static Zivazo.ScratchTicketHelper;

namespace Harbinet.MiniGames;

/// <summary>The times of the tickets panel, in seconds, and the kind of ticket behind each of its sections.</summary>
public static class TicketConfigs
{
    public const float SwapAnimationTime = 0.3f;
    public const float WaitBeforeGoingBack = 2;
    public const float ShowOtherPrizesTime = 1.5f;
    public const float AtrologicalSignChange = 1;
    public const float TimeBeforeShowingHelpingHand = 5;

    /// <summary>From a ticket's end until the next one can be chosen.</summary>
    public const float CycleTime = WaitBeforeGoingBack + 2 * ShowOtherPrizesTime + SwapAnimationTime / 2;

    public static ScratchTicketType ConvertEnum(TicketSection section) => section switch
    {
        TicketSection.Normal => ScratchTicketType.LOW,
        TicketSection.Premium => ScratchTicketType.MEDIUM,
        _ => ScratchTicketType.HIGH,
    };
}
