using Zivazo;

namespace Harbinet.Collections;

/// <summary>A player's stickers. They come with the modules at the start, and whole in push 1001.</summary>
public sealed class CollectibleCollectionsContainer : BaseRunTimeData
{
    public const string Module = "CollectiblesModule";
    public const int NotificationCode = 1001;

    public List<RunTimeCollection> collections = [];

    /// <summary>Stickers of any kind since the last gift.</summary>
    public int collectedCount;

    /// <summary>Before it there is no gift.</summary>
    public string nextRedeemCollectedDate = "";
}

public sealed class RunTimeCollection
{
    public string id = "";

    /// <summary>When the stickers are lost; never where it is empty.</summary>
    public string resetDate = "";

    /// <summary>When a temporary album is there. A game that stays open over its end has no later configuration.</summary>
    public string startDate = "", extractionEndDate = "", redeemableEndDate = "";

    public bool redeemed;

    /// <summary>The one of the albums in a row that is being filled.</summary>
    public bool isActive;

    public RunTimeCollectible[] collectibles = [];

    /// <summary>Its prize has been collected.</summary>
    public void SetRedeemed(CollectionType type)
    {
        if (type != CollectionType.Event)
            redeemed = true;
        else
            Array.ForEach(collectibles, static sticker => sticker.qty--);
    }
}

public sealed class RunTimeCollectible
{
    public string id = "";
    public int qty;
}

/// <summary>A sticker that the player has been given.</summary>
public sealed record ReceivedCollectible(string collection, string collectible);

/// <summary>The stickers that a call has brought.</summary>
public sealed class ReceivedCollectiblesContainer(List<ReceivedCollectible> collectibles)
{
    public List<ReceivedCollectible> collectibles = collectibles;

    public ReceivedCollectiblesContainer()
        : this([])
    {
    }
}
