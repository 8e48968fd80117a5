namespace Harbinet.Economy;

/// <summary>A small chest on a feature's own screen, with a light behind it.</summary>
public sealed class ChestUI : Component
{
    Image backlight = null!;
    Image picture = null!;
    ChestAnimatedTemplate look = null!;

    public static Element Of(ChestAnimatedTemplate look) => parent =>
    {
        var chest = Area().Named("Chest")(parent).AddComponent<ChestUI>(it => it.look = look);
        chest.Transform.Build(
            Picture("ui/glow").Inset(-20).Out<Image>(it => (chest.backlight = it).Enabled = false),
            Area().With<Image>(it =>
            {
                chest.picture = it;
                it.Sprite = look.closed;
                it.PreserveAspect = true;
                it.RaycastTarget = false;
            }));
        return chest.SceneObject;
    };

    /// <param name="fancy">With light and fanfare.</param>
    public void Open(bool fancy)
    {
        (picture.Sprite, backlight.Enabled) = (look.open, fancy);
        FXController.Instance?.PlaySound(fancy ? SoundId.winningDeclaration : SoundId.openingSound);
        Bounce();
    }

    /// <param name="forceClose">At once, without sound or motion.</param>
    public void Close(bool forceClose)
    {
        (picture.Sprite, backlight.Enabled) = (look.closed, false);
        if (forceClose)
            return;
        FXController.Instance?.PlaySound(SoundId.unlockSound);
        Bounce();
    }

    /// <summary>Open and at rest, while its prizes are listed.</summary>
    public void Summary() => (picture.Sprite, backlight.Enabled) = (look.open, true);

    public void Bounce()
    {
        Tweens.Kill(picture.Transform, complete: true);
        picture.Transform.TweenPunchScale(new Vector3(-0.1f, 0.18f, 0), 0.45f, 4);
    }

    public void SetBacklightColor(Color color) => backlight.Color = color;
}
