using Harbinet.MiniGames;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public TicketsFakePrizeConfig ticketsFakePrizeConfig = new();
    public TicketsAverageValues[] ticketsAverageValues = [];
    public BlackOrRedPrizeMap blackOrRedPrizes = new();
}
