using Harbinet.Engine;

namespace Harbinet.Economy;

public sealed class AppGraphics
{
    public Sprite? GetCurrencyIcon(CurrencyType type, bool hq = false) => type switch
    {
        CurrencyType.Coins => Sprites.Get("icons/coin"),
        CurrencyType.Tokens => Sprites.Get("icons/token"),
        _ => null,
    };
}
