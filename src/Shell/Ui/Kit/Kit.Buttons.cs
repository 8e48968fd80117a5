namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>The main action; one on each screen. Enter presses it, unless it is <c>OnlyByClick()</c>.</summary>
    public static Element SunButton(string text, Action? pressed = null, string? icon = null, float size = Theme.ButtonText) =>
        WideButton("sun", text, pressed, icon, size, Theme.OnSun, null).OnEnter();

    /// <summary>The second action.</summary>
    public static Element TealButton(string text, Action? pressed = null, string? icon = null, float size = Theme.ButtonText) =>
        WideButton("teal", text, pressed, icon, size, Color.White, Color.Hex("0B5461"));

    /// <summary>Coinche, and leaving.</summary>
    public static Element CoralButton(string text, Action? pressed = null, string? icon = null, float size = Theme.ButtonText) =>
        WideButton("coral", text, pressed, icon, size, Color.White, Color.Hex("99291B"));

    /// <summary>Neutral.</summary>
    public static Element CreamButton(string text, Action? pressed = null, string? icon = null, float size = Theme.ButtonText) =>
        WideButton("cream", text, pressed, icon, size, Theme.Ink, null);

    static Element WideButton(string color, string text, Action? pressed, string? icon, float size, Color ink, Color? shadow)
    {
        var icons = new IconsOn(color);
        Element words = Text(text, size, ink, FontWeight.ExtraBold).Out<TextLabel>(label =>
            (label.Shadow, label.SpriteAsset) = (shadow is { } below ? new TextShadow(below) : null, icons));
        Element face = icon is null ? words : IconAndText(icons.GetSprite(icon)?.Name ?? icon, size * 1.15f, ink, words);
        return PressablePicture($"ui/button-{color}", "ui/shadow-button", pressed, face.Fill(26, 0, 26, 0)).Named(text);
    }

    /// <summary>A smaller line below what stands on the button; an empty one leaves that in the middle.</summary>
    public static Element WithSmallLine(this Element button, string text, Color ink, float size = Theme.LabelText) =>
        text.Length == 0 ? button : button.Do(built =>
        {
            var face = built.Find("Face")!.Transform;
            face.GetChild(0).SceneObject.RectTransform!.Stretch(16, size + 16, 16, 8);
            face.Build(Text(text, size, ink).Bottom(size + 12, 10, 14));
        });

    /// <summary>An icon before a text, both centred together.</summary>
    public static Element IconAndText(string icon, float iconSize, Color? tint, Element text, float gap = 14) =>
        Row(gap, Icon(icon, iconSize, icon.StartsWith("glyphs/", StringComparison.Ordinal) ? tint : null), text);

    /// <summary>A round button with a sign; colours are sun, teal, coral, cream and dark.</summary>
    public static Element RoundButton(string color, string sign, Action? pressed = null, float size = 100)
    {
        var isGlyph = sign.StartsWith("glyphs/", StringComparison.Ordinal);
        Color? tint = !isGlyph ? null : color is "cream" ? Theme.Ink : color is "sun" ? Theme.OnSun : Color.White;
        return PressablePicture($"ui/round-{color}", "ui/shadow-round", pressed,
                Icon(sign, size * (isGlyph ? 0.5f : 0.66f), tint), sunkenFace: true)
            .Size(size, size * 128 / 120)
            .Named(sign[(sign.LastIndexOf('/') + 1)..]);
    }

    /// <summary>A key for a bid or a choice. Call <see cref="ChoiceKey.IsChosen"/> to mark it.</summary>
    public static Element Key(Action? pressed, params Element[] face) =>
        PressablePicture("ui/key", "ui/shadow-button", pressed, Area(face)).With<ChoiceKey>();

    /// <summary>Any picture that comes with a "-pressed" or "-disabled" sister, as a button.</summary>
    static Element PressablePicture(string key, string shadow, Action? pressed, Element face, bool sunkenFace = false) => parent =>
    {
        var button = SceneObject.Rect("Button", parent);
        var sprite = Sprites.Get(key);
        button.RectTransform!.SizeDelta = sprite.Rect.Size;
        Around(shadow, 0.5f, 0.6f)(button.Transform);
        var picture = Picture(key).Fill()(button.Transform).GetComponent<Image>()!;
        picture.RaycastTarget = true;

        button.AddComponent<Button>(it =>
        {
            it.TargetGraphic = picture;
            it.Transition = SelectableTransition.SpriteSwap;
            it.SpriteState = new SpriteState(null, Sprites.Find(key + "-pressed"), null, Sprites.Find(key + "-disabled"));
            it.IsTabStop = true;
        });
        // The click sounds first, whatever it opens or closes.
        button.AddComponent<UIAudioButton>();
        if (pressed is not null)
            button.GetComponent<Button>()!.OnClick.AddListener(pressed);

        // The face is centred on the picture's optical middle, above the lip.
        var lift = (sprite.Pivot.Y / sprite.Rect.Height - 0.5f) * 2;
        var content = SceneObject.Rect("Face", button.Transform);
        content.RectTransform!.AnchorMin = new Vector2(0, MathF.Max(0, lift));
        content.RectTransform.AnchorMax = Vector2.One;
        content.RectTransform.SizeDelta = Vector2.Zero;
        face(content.Transform);
        content.AddComponent<ButtonFace>(it => (it.Sink, it.Ground) = (sunkenFace ? 5 : 6, picture.RectTransform));
        return button;
    };

    /// <summary>An icon that hardly shows on a button of some colour has a sister for that, such as "token-on-teal".</summary>
    sealed class IconsOn(string color) : ITextSpriteSheet
    {
        public Sprite? GetSprite(string? name) => Sprites.Find($"{TextSprites.Find(name ?? "")?.Name}-on-{color}");
    }
}
