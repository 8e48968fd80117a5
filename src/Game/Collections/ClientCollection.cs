namespace Harbinet.Collections;

/// <summary>How an album stands. Several of these can hold at once.</summary>
[Flags]
public enum CollectionStatus
{
    NoStatus = 0,

    /// <summary>Never opened.</summary>
    New = 1,

    Timed = 2,
    Redeemable = 4,
    NotVisible = 8,

    /// <summary>It comes next.</summary>
    Locked = 16,

    Redeemed = 32,
    Completed = 64,
    Seasonal = 128,
}

/// <summary>A sticker, and how many copies of it the player has.</summary>
public sealed class ClientCollectible(string id, Sprite? sprite, int quantity)
{
    public string Id => id;

    public Sprite? Sprite => sprite;

    public int Quantity { get; set; } = quantity;

    public bool Owned => Quantity != 0;
}

/// <summary>
/// An album as it stands for the player at this moment. It is made anew at every reading, and what changes in it is lost.
/// </summary>
public sealed class ClientCollection
{
    readonly OrderedDictionary<string, ClientCollectible> collectibles = [];

    /// <param name="state">The server's; none for an album that it hasn't told of.</param>
    public ClientCollection(MetaCollection album, RunTimeCollection? state, CollectionBundleData? pictures, Sprite? defaultSprite)
    {
        (Id, BookCollectibleId, WillUnlockCollectionId, IsLockedByCollectionId) =
            (album.id, album.bookCollectibleId, album.willUnlockCollectionId, album.isLockedByCollectionId);
        (CollectionPrizeShortCode, IsResettable, IsTemporary, IsSeasonal) =
            (album.completedPrizeVgShortCode, album.isResettable, album.isTemporary, album.isSeasonal);
        Type = album.type.ToEnum<CollectionType>(ignoreCase: true) ?? CollectionType.Division;
        (StartDate, ExtractionEndDate, RedeemableEndDate) = state is { startDate.Length: > 0 }
            ? (DateOf(state.startDate), DateOf(state.extractionEndDate), DateOf(state.redeemableEndDate))
            : (DateOf(album.startDate), DateOf(album.extractionEndDate), DateOf(album.redeemableEndDate));
        ResetDate = state is null ? DateTime.MinValue : ResetDateOf(state);
        (Redeemed, IsActive) = (state?.redeemed == true, state?.isActive == true);
        BookSprite = pictures?.CoverOf(BookCollectibleId) ?? defaultSprite;
        foreach (var id in album.collectibles)
            collectibles[id] = new(id, pictures?.StickerOf(id) ?? defaultSprite,
                Array.Find(state?.collectibles ?? [], sticker => sticker.id == id)?.qty ?? 0);
    }

    /// <summary>In the order of its pages.</summary>
    public IReadOnlyDictionary<string, ClientCollectible> Collectibles => collectibles;

    public string Id { get; }

    /// <summary>The closed album.</summary>
    public Sprite? BookSprite { get; }

    public string WillUnlockCollectionId { get; }
    public string IsLockedByCollectionId { get; }

    /// <summary>The name of the prize for filling it.</summary>
    public string CollectionPrizeShortCode { get; }

    public bool IsResettable { get; }
    public CollectionType Type { get; }
    public bool IsActive { get; }
    public bool IsNextDivisionCollection { get; internal set; }
    public string BookCollectibleId { get; }
    public bool IsTemporary { get; }
    public bool IsSeasonal { get; }
    public bool Redeemed { get; private set; }
    public DateTime StartDate { get; }
    public DateTime ExtractionEndDate { get; }
    public DateTime RedeemableEndDate { get; }
    public DateTime ResetDate { get; }

    public string LocalizedName => $"collection_{Id}".GetLocalization();

    public string IsNewKey => $"CollectionIsNew_{Id}";

    public bool IsNew => Preferences.GetInt(IsNewKey, 1) == 1 && !Redeemed;

    public bool IsCompleted => collectibles.Values.All(static sticker => sticker.Owned);

    public bool IsRedeemable => IsCompleted && !Redeemed && IsVisible;

    public bool IsVisible => IsTemporary || IsSeasonal ? IsInDateRange : Type switch
    {
        CollectionType.Special => true,
        CollectionType.Division => IsNextDivisionCollection || IsActive || IsCompleted,
        _ => false,
    };

    public DateTime VisibilityEndDate => IsSeasonal ? ExtractionEndDate : NextResetDate;

    public DateTime EndDate => VisibilityEndDate;

    public DateTime NextResetDate => IsSeasonal || IsResettable ? ResetDate : IsTemporary ? RedeemableEndDate : DateTime.MinValue;

    public CollectionStatus Status
    {
        get
        {
            UpdateCollection();
            return If(IsNew, CollectionStatus.New) | If(IsTemporary, CollectionStatus.Timed) | If(IsRedeemable, CollectionStatus.Redeemable)
                | If(!IsVisible, CollectionStatus.NotVisible) | If(IsNextDivisionCollection, CollectionStatus.Locked)
                | If(Redeemed, CollectionStatus.Redeemed) | If(IsCompleted, CollectionStatus.Completed)
                | If(IsSeasonal, CollectionStatus.Seasonal);

            static CollectionStatus If(bool holds, CollectionStatus flag) => holds ? flag : CollectionStatus.NoStatus;
        }
    }

    /// <summary>True also for an album without dates.</summary>
    public bool IsTimedCollectionInDateRange => !IsTemporary && !IsSeasonal || IsInDateRange;

    public int DifferentStickersAmount => collectibles.Values.Count(static sticker => sticker.Owned);

    public int TotalStickers => collectibles.Count;

    /// <summary>Each copy counts.</summary>
    public int StickersCount => collectibles.Values.Sum(static sticker => sticker.Quantity);

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    bool IsInDateRange => StartDate < Now && Now < VisibilityEndDate;

    /// <summary>When the album is emptied; the latest date there is where it never will be.</summary>
    public static DateTime ResetDateOf(RunTimeCollection state) => state.resetDate == "" ? DateTime.MaxValue : DateOf(state.resetDate);

    /// <summary>Whether it has every flag of that status.</summary>
    public bool Is(CollectionStatus status) => (Status & status) == status;

    public void SetNotNew() => Preferences.SetInt(IsNewKey, 0);

    /// <summary>A special album is empty from its date on, also before the server has said so.</summary>
    public void UpdateCollection()
    {
        if (Type != CollectionType.Special || Now < ResetDate)
            return;
        foreach (var sticker in collectibles.Values)
            sticker.Quantity = 0;
    }

    public void AddCollectibles(params string[] ids)
    {
        foreach (var id in ids)
            if (collectibles.TryGetValue(id, out var sticker))
                sticker.Quantity++;
    }

    public void SetRedeemed()
    {
        if (Type != CollectionType.Event)
            Redeemed = true;
        else
            foreach (var sticker in collectibles.Values)
                sticker.Quantity--;
    }

    static DateTime DateOf(string date) => date == "" ? DateTime.MinValue : DateTimeUtils.ParseStringToDate(date, "O");
}
