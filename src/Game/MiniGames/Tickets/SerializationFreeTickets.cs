namespace Harbinet.App;

/// <summary>The prices around scratch tickets.</summary>
[ConfigType("ticketsGeneric")]
public sealed class SerializationFreeTickets : ConfigObject
{
    public long tokensForChangeLowTicketSymbol;
    public long tokensForChangeMediumTicketSymbol;
    public long tokensForChangeHighTicketSymbol;
    public long blockPartialTicketLowAtTicketLowAmount;
    public string[] scratchTicketLowPurchasables = [];
    public string[] scratchTicketMediumPurchasables = [];
    public string[] scratchTicketHighPurchasables = [];

    /// <summary>Each match brings one piece, and the cap on pieces makes a ticket.</summary>
    public long matchesForLowTicket => (Services.Get<ISorvelConfig>().GetCachedConfig<CurrencyPartialConfig>("ScratchTicketLow")
        ?? throw new ConfigNotFoundException("currency.partial.ScratchTicketLow")).MaxValue;
}
