using Harbinet.Economy;
using Harbinet.Foundation;
using static Harbinet.MiniGames.TicketScratchStartEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>
/// Puts the prize under the ticket that is scratched, others under those beside it, and takes the ticket when its foil is gone.
/// </summary>
public sealed class TicketInternalPrizeController : Component
{
    /// <summary>The names under which analytics know the symbols.</summary>
    public static readonly string[] signsArray =
    [
        "Acquario", "Ariete", "Bilancia", "Cancro", "Capricorno", "Gemelli", "Leone", "Pesci", "Sagittario", "Scorpione", "Toro", "Vergine",
    ];

    /// <summary>By position.</summary>
    public TicketView[] tickets = [];
    public TicketVideoRewardButtonDisabler freeVideo = null!;

    static TicketSection Section => ServiceLocator.TicketSectionClicked.Current;

    public void SetPrizes(TicketPosition scratched)
    {
        var prizes = ServiceLocator.FakePrizeGenerator;
        var grade = ServiceLocator.RuzuraDeze?.Grade ?? 0;
        // The first of them lies under the rightmost ticket that wasn't chosen.
        Queue<Currency[]> decoys = new([prizes.GenerateFakePrize(grade, Section, []), prizes.GenerateFakePrize(grade, Section, [])]);
        var real = ScratchTicketHelper.Instance.GetPrize(TicketConfigs.ConvertEnum(Section));
        foreach (var position in (TicketPosition[])[TicketPosition.Right, TicketPosition.Center, TicketPosition.Left])
        {
            var ticket = tickets[(int)position];
            if (position == scratched)
                ticket.ShowPrize(real.Coins, real.Tokens);
            else if (decoys.Dequeue() is var decoy)
                ticket.ShowPrize(AmountOf(decoy, CurrencyType.Coins), AmountOf(decoy, CurrencyType.Tokens));
        }
    }

    public void GivePrize(TicketPosition position)
    {
        if (Section == TicketSection.Normal)
            freeVideo.UnlockVideo();
        var sign = signsArray.Nearest(TicketSignCalculator.previous[(int)position]);
        ScratchTicketHelper.Instance.Scratch(TicketConfigs.ConvertEnum(Section), sign, null);
    }

    public void SetAllOff() => Array.ForEach(tickets, static ticket => ticket.HidePrize());

    protected override void OnEnable()
    {
        SetAllOff();
        ListenWhileEnabled(ServiceLocator.TicketScratchStart, SetPrizes);
        ListenWhileEnabled(ServiceLocator.TicketScratchEnd, GivePrize);
    }

    static long AmountOf(Currency[] prize, CurrencyType type) => Array.Find(prize, currency => currency.type == type)?.value ?? 0;
}
