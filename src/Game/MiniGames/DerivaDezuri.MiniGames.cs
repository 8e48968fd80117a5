using Harbinet.MiniGames;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public TicketsFakePrizeConfig ticketsFakePrizeConfig = new();
    public TicketsAverageValues[] ticketsAverageValues = [];
    public CoinsFeverConfig? coinsFeverConfig;
    public BlackOrRedPrizeMap blackOrRedPrizes = new();
}
