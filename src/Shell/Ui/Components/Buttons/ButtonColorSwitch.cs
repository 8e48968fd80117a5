namespace Zivazo;

/// <summary>The pictures of a button in its colours.</summary>
public sealed class ButtonConfig
{
    public Sprite blue = null!;
    public Sprite orange = null!;
    public Sprite green = null!;
    public Sprite selected = null!;
}

public enum SwitchOption
{
    Unknown = 0,
    Hightlighted = 1,
    Normal = 2,
    Selected = 3,
}

/// <summary>Gives the button on this object another colour.</summary>
public sealed class ButtonColorSwitch : Component
{
    public ButtonConfig config = null!;

    Image? _img;

    public SwitchOption Current { get; private set; }

    Image Picture => _img = _img.OrNull() ?? GetComponent<Image>()!;

    public void SwitchToNormal() => Picture.Sprite = config.blue;

    public void SwitchToHightlighted() => Picture.Sprite = config.orange;

    public void SwitchToSelected() => Picture.Sprite = config.selected;

    public void SwitchToGreen() => Picture.Sprite = config.green;

    public void SwitchTo(SwitchOption option)
    {
        switch (option)
        {
            case SwitchOption.Selected:
                SwitchToSelected();
                break;
            case SwitchOption.Normal:
                SwitchToNormal();
                break;
            case SwitchOption.Hightlighted:
                SwitchToHightlighted();
                break;
        }

        Current = option;
    }
}
