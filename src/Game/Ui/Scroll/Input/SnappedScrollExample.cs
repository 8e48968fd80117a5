using System.Globalization;

namespace Zivazo;

/// <summary>Shows how a list takes new items: each press of a button adds one with a number.</summary>
public sealed class SnappedScrollExample : Component
{
    /// <summary>Copied for each item; its first child carries the text.</summary>
    public SceneObject? item;

    public void AddItem()
    {
        if (SceneManager.FindComponent<ScrollRect>()?.Content is not { } content || !item.IsPresent())
            return;
        var copy = item.Copy(content);
        copy.SetActive(true);
        copy.Transform.GetChild(0).GetComponent<IText>()!.Text = Chance.Shared.Next(100).ToString(CultureInfo.InvariantCulture);
    }
}
