namespace Harbinet.Events;

/// <summary>Where the horse takes what is thrown to it.</summary>
public sealed class VehicleFoodTarget : Component;

/// <summary>A club's horse. Its animator takes a trigger for each thing that it does, and lets it do some on its own.</summary>
public sealed class HorseTemplateController : Component
{
    public Animator horseAnimator = null!;
    public Image horse = null!, blanket = null!, banner = null!;

    /// <summary>The club's colour.</summary>
    public Color Color
    {
        set => blanket.Color = banner.Color = value;
    }

    /// <summary>Its feet stand on its own place.</summary>
    [SceneTemplate("race-horse")]
    public static Element Build() =>
        Driven<HorseTemplateController>(static it => Picture("race/horse-idle").At(Vector2.Zero).Named("horse").Containing(
                Picture("race/horse-blanket", Theme.Teal).Fill().Out<Image>(image => it.blanket = image),
                Picture("race/banner", Theme.Teal).Fill().Hidden().Out<Image>(image => it.banner = image),
                Point().At(new Vector2(0, 1), 350, -218).Named("mouth").With<VehicleFoodTarget>())
            .Out<Image>(image => it.horse = image)).Size(0, 0).With<Animator>(static animator => animator.Controller = HorseMoves.Large)
            .Do(static built => built.GetComponent<HorseTemplateController>()!.horseAnimator = built.GetComponent<Animator>()!);

    /// <summary>Stands on the ground as high as it is, whatever it did before.</summary>
    internal void Rest()
    {
        horse.RectTransform.AnchoredPosition = Vector2.Zero;
        horse.Transform.LocalScale = Vector3.One;
    }

    /// <param name="pose">The end of a picture's name.</param>
    internal void Strike(string pose)
    {
        horse.Sprite = Sprites.Get($"race/horse-{pose}");
        banner.SceneObject.SetActive(pose == "banner");
    }
}
