namespace Zivazo;

/// <summary>Brings the month's picture to a round button.</summary>
public sealed class MonthlyPassButtonImageLoader : Component
{
    /// <summary>A header's picture has its round cut-out there.</summary>
    static readonly Vector2 Size = new(1008, 360), Middle = new(810, 180);

    public Image buttonImage = null!;

    public static Element Build(float diameter) =>
        Picture("ui/round-dark").Size(diameter, diameter).Named("season").With<Mask>().Containing(
                Area().Size(Size.X, Size.Y).Scaled(diameter / Size.Y).At(new Vector2(0.5f), (Size.X / 2 - Middle.X) * diameter / Size.Y)
                    .With<Image>(static image => image.RaycastTarget = false))
            .Do(static built => built.AddComponent<MonthlyPassButtonImageLoader>(loader =>
                loader.buttonImage = built.Transform.GetChild(0).GetComponent<Image>()!));

    protected override void OnEnable()
    {
        ServiceLocator.MonthlyPassDataGetter.DataReceivedEvent += Show;
        Show();
    }

    protected override void OnDisable() => ServiceLocator.MonthlyPassDataGetter.DataReceivedEvent -= Show;

    void Show() => buttonImage.Sprite = MonthlyPassAssets.Current;
}
