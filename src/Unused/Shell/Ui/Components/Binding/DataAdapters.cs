using Harbinet.MVVM;
using Harbinet.Scripts.SpriteRendererUI;

namespace Zivazo;

/// <summary>Makes the value what the button on this object does, in place of the value before. The button's sound stays.</summary>
public sealed class ActionForButton : BaseDataReceiver<Action>
{
    Button? _btn;
    Action? action;

    public override void OnDataReceived(Action? value)
    {
        _btn ??= GetComponent<Button>()!;
        _btn.OnClick.RemoveListener(action);
        action = value;
        if (value is not null)
            _btn.OnClick.AddListener(value);
    }
}

public sealed class ColorForSpriteRendererAdapter : BaseDataReceiver<Color>
{
    SpriteRendererUIAdapter? _sr;

    public override void OnDataReceived(Color value) => (_sr ??= GetComponent<SpriteRendererUIAdapter>()!).color = value;
}

public sealed class SpriteForSpriteRendererAdapter : BaseDataReceiver<Sprite>
{
    SpriteRendererUIAdapter? _sr;

    public override void OnDataReceived(Sprite? value) => (_sr ??= GetComponent<SpriteRendererUIAdapter>()!).sprite = value;
}

public sealed class SpriteForImageAdapter : BaseDataReceiver<Sprite>
{
    Image? _img;

    public override void OnDataReceived(Sprite? value) => (_img ??= GetComponent<Image>()!).Sprite = value;
}

/// <summary>Shows the value, and a phrase in place of an empty one.</summary>
public sealed class RichTextTextFromStringAdapter : BaseDataReceiver<string>
{
    public string defalutKey = "";

    TextLabel? _text;

    public override void OnDataReceived(string? value) =>
        (_text ??= GetComponent<TextLabel>()!).Text = string.IsNullOrEmpty(value) ? defalutKey.GetLocalization() : value;
}

public sealed class ComponentActivatorFromBool : BaseDataReceiver<bool>
{
    public Component target = null!;

    public override void OnDataReceived(bool value) => target.Enabled = value;
}

public sealed class SceneObjectActivatorFromBool : BaseDataReceiver<bool>
{
    public SceneObject target = null!;

    public override void OnDataReceived(bool value) => target.SetActive(value);
}

/// <summary>Shows or hides the children of its object, but for those at some places.</summary>
public sealed class SceneObjectChildActivatorFromBool : BaseDataReceiver<bool>
{
    public int[]? ignoreSiblings;

    public override void OnDataReceived(bool value)
    {
        for (var i = 0; i < Transform.ChildCount; i++)
            if (ignoreSiblings is null || !ignoreSiblings.Contains(i))
                Transform.GetChild(i).SceneObject.SetActiveIfNot(value);
    }
}
