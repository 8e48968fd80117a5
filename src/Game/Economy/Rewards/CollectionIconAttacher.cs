namespace Harbinet.Economy;

/// <summary>Shows the book of a sticker album at its own size. For an unknown album the image keeps its picture.</summary>
public sealed class CollectionIconAttacher : Component
{
    public Image image = null!;
    public string collectionId = "";

    protected override void OnStart()
    {
        if (ServiceLocator.CollectiblesDataGetter.Collections.GetValueOrDefault(collectionId)?.BookSprite is not { } book)
            return;
        image.Sprite = book;
        image.RectTransform.SizeDelta = book.Rect.Size;
    }
}
