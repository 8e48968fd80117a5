using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

/// <summary>A key that can be the chosen one of several: it then shines in the sun's colour.</summary>
public sealed class ChoiceKey : Component
{
    [NotCopied] SceneObject? glow;
    bool isChosen;

    public bool IsChosen
    {
        get => isChosen;
        set
        {
            if (isChosen == value)
                return;
            isChosen = value;
            Show();
        }
    }

    protected override void OnEnable() => Show();

    void Show()
    {
        if (GetComponent<Button>()?.TargetGraphic is not Image picture)
            return;
        picture.Sprite = Sprites.Get(isChosen ? "ui/key-chosen" : "ui/key");
        if (isChosen && glow is null)
        {
            glow = Kit.Around("ui/glow-key", 0.7f)(Transform);
            glow.Transform.SetAsFirstSibling();
        }

        glow?.SetActive(isChosen);
        foreach (var label in GetComponentsInChildren<TextLabel>())
            label.Color = isChosen ? Theme.OnSun : Theme.Ink;
    }
}
