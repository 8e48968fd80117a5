using static Zivazo.StoreV2.StoreGraphicGenericFiller;

namespace Zivazo.StoreV2;

public enum GraphicType { UNKNOWN, CURRENCY_SINGLE, CURRENCY_MULTIPLE, CHEST, INGREDIENT_SINGLE, INGREDIENT_PACK, COLLECTIBLE }

public enum ChestType { WOOD, BRONZE, SILVER, GOLD, SAPPHIRE, RUBY, EMERALD }

/// <param name="graphicFiller">Builds an object with a filler on it.</param>
public record GraphicContainerType(GraphicType type, Element graphicFiller);

public sealed record OfferGraphicContainer(GraphicType type, Element graphicFiller) : GraphicContainerType(type, graphicFiller)
{
    public bool used { get; set; }
}

public sealed record ChestTypeContainer(SceneObject content, ChestType chestType);

/// <param name="useGenericQuantityText">The quantity goes to the socket's label instead of the filler's own.</param>
public sealed record StoreGraphicElementDynamicSocket(GraphicType type, Transform? typeSocket, bool useGenericQuantityText);

/// <summary>Shows what a cell of the section store gives, with one graphic for each kind of reward.</summary>
public sealed class StoreOfferSocket : Component
{
    public List<GraphicContainerType> templates = [];
    public List<StoreGraphicElementDynamicSocket> dynamicSockets = [];
    public TextLabel? quantityText;
    public SceneObject? quantityContentObj;

    /// <summary>The picture is the template's own; only the number is written.</summary>
    public bool quantityOnly;

    public bool GraphicCreated { get; private set; }

    public void CreateGraphic(GraphicType type, StoreGraphicGenericData? data)
    {
        if (quantityOnly && data is StoreGraphicSingleCurrencyData { amount: { } amount })
            quantityText?.Text = CoreEngineFormatter.FormatNumber(amount);
        if (quantityOnly || data is null
            || templates.Find(template => template.type == type) is not { } fitting
            || dynamicSockets.Find(socket => socket.type == type) is not { typeSocket: { } anchor, useGenericQuantityText: var sharesText })
            return;
        fitting.graphicFiller.At(new Vector2(0.5f), pivot: new Vector2(0.5f))(anchor)
            .GetComponent<StoreGraphicGenericFiller>()!.SetData(data, sharesText ? quantityText : null);
        quantityContentObj?.SetActive(sharesText);
        GraphicCreated = true;
    }
}
