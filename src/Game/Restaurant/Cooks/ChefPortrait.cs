namespace Harbinet.Restaurant;

/// <summary>A cook's portrait, which nods when it is chosen.</summary>
static class ChefPortrait
{
    public const string Selected = "Selected";

    static readonly AnimatorController Nodding = new AnimatorController()
        .State("Idle")
        .State(Selected, new AnimationClip(Selected).Animate<Transform>("", AnimationCurve.Smooth((0, 1), (0.12f, 1.12f), (0.3f, 1)),
            static (portrait, scale) => portrait.LocalScale = new Vector3(scale, scale, 1)))
        .Go("Idle", Selected, on: Selected).Go(Selected, "Idle");

    /// <summary>Fills the socket; nothing comes of a picture that there isn't.</summary>
    public static SceneObject? Put(PictureTemplate? template, Transform socket)
    {
        if (template is null)
            return null;
        var portrait = template.Build(socket);
        portrait.RectTransform!.Stretch();
        portrait.AddComponent<Animator>(static it => it.Controller = Nodding);
        return portrait;
    }
}
