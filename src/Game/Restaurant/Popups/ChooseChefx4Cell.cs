using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>Four places for cooks. Only rows in sight show what is in them.</summary>
public sealed class ChooseChefx4Cell : Component
{
    public const int Places = 4;
    public const float Height = 300, PlaceWidth = 210, Gap = 16;

    static readonly Vector2[] viewportCorners = new Vector2[4];

    public Transform[] sockets = [];

    readonly Vector2[] cellCorners = new Vector2[4];

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public static Element Build() => Driven<ChooseChefx4Cell>(static row => Area([.. Enumerable.Range(0, Places).Select(static place =>
            Area().Box(place * (PlaceWidth + Gap), 0, PlaceWidth, Height).Named($"cook {place + 1}"))])
        .Do(built => row.sockets = [.. built.Transform.Children])).Layout(height: Height);

    public static void SetViewportRect(RectTransform viewport) => viewport.GetWorldCorners(viewportCorners);

    public void SetData(
        Floor[]? floorData, string targetFloorId, StringEvent chefChosenIdEvent, StringEvent chefSelectedEvent, Action onChefPressed,
        bool addBuyableChef)
    {
        var floors = floorData ?? [];
        foreach (var (floor, socket) in floors.Zip(sockets))
        {
            ClearSocket(socket);
            FloorChefButton.Build()(socket)
                .GetComponent<FloorChefButton>()!.SetData(floor, targetFloorId, chefChosenIdEvent, chefSelectedEvent);
        }

        var canHire = addBuyableChef && floors.Length < sockets.Length && Palace.OwnedCooks < Palace.MaxCooks
            && Palace.OwnedCooks < Palace.ActiveFloors && !string.IsNullOrWhiteSpace(Palace.BuyCookVG);
        if (canHire)
        {
            ClearSocket(sockets[floors.Length]);
            NewChefButton.Build()(sockets[floors.Length]).GetComponent<NewChefButton>()!.SetData(onChefPressed);
        }

        // A row that holds nobody takes no room.
        var layout = SceneObject.GetOrAdd<LayoutElement>();
        layout.MinHeight = layout.PreferredHeight = floors is [] && !canHire ? 0 : Height;
    }

    public static void ClearSocket(Transform socket) => socket.Clear();

    public void UpdateActivation()
    {
        RectTransform.GetWorldCorners(cellCorners);
        var isVisible = cellCorners[1].Y > viewportCorners[0].Y && cellCorners[0].Y < viewportCorners[1].Y;
        foreach (var child in Transform.Children)
            child.SceneObject.SetActive(isVisible);
    }
}

/// <summary>The place of a cook who could be hired.</summary>
public sealed class NewChefButton : Component
{
    public PurchaseButtonV2 purchaseButton = null!;
    public TextLabel text = null!;

    Action? onBuyChefPressed;

    public static Element Build() => Driven<NewChefButton>(static place => Area(
        Picture("ui/well").Fill(),
        Picture("cooks/portrait-empty", Color.Hex("B98E55")).Box(22, 14, 166, 166),
        RoundButton("teal", "glyphs/plus", place.OnBuyChefPressed, 64).Box(134, 118, 64, 68).Named("hire"),
        TealButton("", place.OnBuyChefPressed, size: 36).Box(16, 204, 178, 78).Named("price of a cook").OnlyByClick().Do(built =>
        {
            place.text = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            // Shows the price; the cook is bought in the popup that follows.
            place.purchaseButton = built.AddComponent<PurchaseButtonV2>(it =>
                (it.costVisualizers, it.turnOffIfNotAvailable) = ([StoreKit.PriceOn(built)], false));
        })));

    public void SetData(Action onBuyChefPressed)
    {
        this.onBuyChefPressed = onBuyChefPressed;
        try
        {
            var cook = ServiceLocator.FoodPalaceManager.BuyCookVG;
            if (Services.Get<ISorvelPurchasing>().GetPurchasableCached(cook) is { } purchasable && purchasable.IsFree())
            {
                purchaseButton.Enabled = false;
                SceneObject.SetActive(true);
                text.Text = "free".GetLocalization();
            }
            else
            {
                purchaseButton.PurchasableId = cook;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, "The price of the next cook");
        }
    }

    public void OnBuyChefPressed() => onBuyChefPressed?.Invoke();
}
