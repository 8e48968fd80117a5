namespace Harbinet.Ads;

/// <summary>Loads and shows the advertisements between matches.</summary>
public sealed class ZivazoAdController
{
    public DateTime lastShown { get; set; }

    public bool IsInterstitialsReady => false;

    public void LoadInterstitial() { }

    public void ShowInterstitial() { }
}

/// <summary>What the server asks to be shown after a match.</summary>
public sealed class AfterMatchRunner
{
    public bool IsEnabled => false;

    public bool HasInterstitial => false;
}
