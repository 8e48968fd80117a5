namespace Harbinet.MiniGames;

public enum MetaGameType { BlackOrRed = 0, Tickets = 1, Plinko = 2 }

/// <summary>What the hub shows of a mini-game, and what a press on it does.</summary>
public interface IMiniGameData
{
    MetaGameType MetaGameType { get; }

    Element MetaGameIcon { get; }

    List<string> MaxPrizeByDivision { get; }

    string MetaGameTitleLocKey { get; }

    void LazyInitialize();

    void OnButtonPressed();

    /// <summary>The plays that the player owns.</summary>
    long PlayReadyCounter();
}

public abstract class MetagamesSceneIdAssociation : IMiniGameData
{
    public MetaGameType metaGameType;
    public string sceneName = "";
    public Element metaGameIcon = null!;
    public List<string> maxPrizeByDivision = [];
    public string metaGameTitleLocKey = "";

    public MetaGameType MetaGameType => metaGameType;

    public Element MetaGameIcon => metaGameIcon;

    public List<string> MaxPrizeByDivision => maxPrizeByDivision;

    public string MetaGameTitleLocKey => metaGameTitleLocKey;

    public virtual void LazyInitialize() { }

    public abstract void OnButtonPressed();

    public abstract long PlayReadyCounter();
}

public sealed class BlackOrRedMiniGameData : MetagamesSceneIdAssociation
{
    public override void OnButtonPressed() => ServiceLocator.NavigationSystem.NavigateImmediate(sceneName);

    public override long PlayReadyCounter() => BlackOrRedHelper.Instance.OwnedInitialMatches;
}

public sealed class TicketsMiniGameData : MetagamesSceneIdAssociation
{
    public override void OnButtonPressed()
    {
        if (ScratchTicketHelper.Instance.isReady)
            ServiceLocator.NavigationSystem.NavigateImmediate(sceneName);
    }

    public override long PlayReadyCounter() => ScratchTicketHelper.Instance.GetOwnedVG();
}
