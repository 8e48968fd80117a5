namespace Harbinet.NewHome;

/// <summary>The bar with the player's currencies.</summary>
public static class UserInfoBarComponent
{
    /// <summary>Brings the shown amounts up to date.</summary>
    public static void FillCurrency() { }
}
