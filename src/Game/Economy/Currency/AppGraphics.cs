namespace Harbinet.Economy;

public sealed class AppGraphics
{
    /// <summary>A login with name and password.</summary>
    public readonly Sprite facebookIcon = Sprites.Get("notices/login");

    /// <summary>An account code.</summary>
    public readonly Sprite googleIcon = Sprites.Get("notices/account-code");

    public Sprite? GetCurrencyIcon(CurrencyType type, bool hq = false) => type switch
    {
        CurrencyType.Coins => Sprites.Get("icons/coin"),
        CurrencyType.Tokens => Sprites.Get("icons/token"),
        _ => null,
    };
}
