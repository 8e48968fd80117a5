namespace Harbinet.MiniGames;

/// <summary>
/// What has happened since the plinko panel was left. Whatever is sold in the currency shop, the screen behind it gets this.
/// </summary>
public sealed class NewPlinkoPanelSceneContext : ISceneContext
{
    public bool IsNewLevel { get; set; }

    /// <summary>The last board is done, and the first one comes again.</summary>
    public bool IsRestarting { get; set; }

    public int NewLevelIndex { get; set; }

    /// <summary>How much was just bought.</summary>
    public int PurchasedBall { get; set; }

    /// <summary>The panel gets it once more whenever a way back leads there.</summary>
    public bool IsTold { get; set; }
}
