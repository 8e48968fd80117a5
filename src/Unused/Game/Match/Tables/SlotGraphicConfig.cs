namespace Zivazo;

/// <summary>The pictures of the things that a slot shows.</summary>
public sealed class SlotGraphicConfig
{
    public Sprite[] items = [];
    public Sprite? asterisk;

    public Sprite? GetSlotSprite(string name) => Array.Find(items, item => item.Name == name) ?? asterisk;
}
