namespace Zivazo;

/// <summary>What the loading overlay looks like: the screen in the dark, and the four suits taking turns.</summary>
static class LoadingLook
{
    public static Element Overlay() => Area().Named("Loading").Do(screen =>
    {
        screen.SetActive(false);
        var overlay = screen.AddComponent<BlackOverlayLoadingComponent>(it =>
        {
            it.canvas = screen.AddComponent<CanvasGroup>();
            it.hideableCanvas = screen.AddComponent<HideableCanvas>(hideable =>
                hideable._canvas = screen.GetComponentInParent<Canvas>(includeInactive: true)!);
        });
        overlay.container = Area(
            Fill(Theme.Scrim.WithAlpha(0.72f)).Do(built => built.GetComponent<Image>()!.RaycastTarget = true),
            Area(
                Around("ui/shadow-button", 0.7f, 0.9f),
                Picture("ui/pill-dark").Fill(),
                Row(22, Suit("hearts", "FA8066"), Suit("clubs", "7BE0A6"), Suit("diamonds", "FFC23D"), Suit("spades", "BFE0E4"))
                    .With<TakingTurns>()
            ).Size(380, 120).At(new Vector2(0.5f))
        ).Named("Loading content").Hidden()(screen.Transform);
        overlay.hideableCanvas.Hide();
        screen.SetActive(true);
    });

    static Element Suit(string name, string color) => Icon($"suits/{name}-white", 54, Color.Hex(color));
}

/// <summary>Lets its children swell one after the other, over and over.</summary>
public sealed class TakingTurns : Component
{
    const float Round = 1.2f;

    double start;

    protected override void OnEnable() => start = Time.RealtimeSinceStartup;

    protected override void OnUpdate()
    {
        var children = Transform.Children;
        for (var i = 0; i < children.Count; i++)
        {
            var turn = (float)((Time.RealtimeSinceStartup - start) / Round - (double)i / children.Count);
            var swell = MathF.Max(0, MathF.Sin((turn - MathF.Floor(turn)) * 2 * MathF.PI));
            children[i].LocalScale = new Vector3(0.86f + 0.34f * swell * swell);
        }
    }
}
