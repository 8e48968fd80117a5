using System.Globalization;

namespace Zivazo;

/// <summary>Shows how a list takes new items: each press of a button adds one with a number.</summary>
public sealed class SnappedScrollExample : Component
{
    /// <summary>Built for each item; its first child carries the text.</summary>
    public Element? item;

    public void AddItem()
    {
        if (SceneManager.FindComponent<ScrollRect>()?.Content is not { } content || item is null)
            return;
        item(content).Transform.GetChild(0).GetComponent<IText>()!.Text = Chance.Shared.Next(100).ToString(CultureInfo.InvariantCulture);
    }
}
