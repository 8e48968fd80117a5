using Harbinet.MiniGames;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class TicketsLocator
{
    extension(ServiceLocator)
    {
        public static TicketsFakePrizeGenerator FakePrizeGenerator => Kept<TicketsFakePrizeGenerator>();

        public static TicketSectionClickedEvent TicketSectionClicked => Kept<TicketSectionClickedEvent>();

        public static TicketScratchStartEvent TicketScratchStart => Kept<TicketScratchStartEvent>();

        public static TicketScratchEndEvent TicketScratchEnd => Kept<TicketScratchEndEvent>();

        public static TicketSelectedEvent TicketSelected => Kept<TicketSelectedEvent>();

        public static TicketsBuyTextUpdate TicketsBuyText => Kept<TicketsBuyTextUpdate>();

        public static SwitchAstrologicalSignsEvent SwitchAstrologicalSigns => Kept<SwitchAstrologicalSignsEvent>();
    }
}
