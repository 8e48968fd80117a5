namespace Harbinet.Social;

/// <summary>The title of a section.</summary>
public class HeaderViewCell : BaseScrollViewCell
{
    public PhraseLocalizationRichTextUI localization = null!;
    public TextLabel text = null!;
    Color plainColor;

    public static Element Build() => Driven<HeaderViewCell>(static cell => cell.Title().Fill(8, 0, 8, 0)).Layout(height: 60);

    public override void SetData(BaseScrollData data)
    {
        if (data is not HeaderData header)
            return;
        localization.SetAndUpdate(header.key, header.fallback);
        text.FontSize = text.MaxSize = header.fontSize;
        text.Color = IsWhite(header.fontColor) ? plainColor : header.fontColor;
        if (header.materialTag.Length > 0)
            text.Text = $"<material={header.materialTag}>{text.Text}</material>";
    }

    protected Element Title(float size = 50, TextAlignment align = TextAlignment.CapitalLeft, Color? color = null) =>
        Text("", size, plainColor = color ?? Theme.Muted, FontWeight.ExtraBold, align).Do(built =>
        {
            text = built.GetComponent<TextLabel>()!;
            localization = built.AddComponent<PhraseLocalizationRichTextUI>();
        });

    static bool IsWhite(Color color)
    {
        var distance = new Vector4(color.R - 1, color.G - 1, color.B - 1, color.A - 1);
        return distance.LengthSquared() < 1e-10f;
    }
}

/// <summary>A title with something to do for the whole section.</summary>
public sealed class HeaderWithButtonViewCell : HeaderViewCell
{
    public Button? button;
    public Image? buttonImage;
    public PhraseLocalizationRichTextUI? buttonLocalization;

    HeaderWithButtonData? shown;

    public static new Element Build() => Driven<HeaderWithButtonViewCell>(static cell => Area(
        cell.Title().Fill(8, 0, 300, 0),
        CreamButton("", () => cell.shown?.buttonAction?.Invoke(), size: 28).Named("header action")
            .Size(280, 76).At(new Vector2(1, 0.5f), -140).Do(built =>
            {
                cell.button = built.GetComponent<Button>();
                cell.buttonImage = Icon("glyphs/trash", 32, Theme.Ink).At(new Vector2(0, 0.5f), 44)(built.Transform).GetComponent<Image>();
                cell.buttonLocalization = built.GetComponentInChildren<TextLabel>(includeInactive: true)!.SceneObject
                    .AddComponent<PhraseLocalizationRichTextUI>();
            }))).Layout(height: 92);

    public override void SetData(BaseScrollData data)
    {
        base.SetData(data);
        if (data is not HeaderWithButtonData header || button is null || buttonImage is null || buttonLocalization is null)
            return;
        shown = header;
        if (header.buttonSprite is { } sprite)
            buttonImage.Sprite = sprite;
        if (!string.IsNullOrEmpty(header.buttonKey))
            buttonLocalization.SetAndUpdate(header.buttonKey, "");
    }
}

public sealed class EmptyListViewCell : HeaderViewCell
{
    public Image picture = null!;
    public PhraseLocalizationRichTextUI description = null!;

    /// <param name="action">A button that helps to fill the list.</param>
    public static Element Build(Element? action = null) => Driven<EmptyListViewCell>(cell => Area(Area(
        Icon("notices/no-friends", 280).At(new Vector2(0.5f, 1), 0, -150).Out<Image>(image => cell.picture = image),
        cell.Title(44, TextAlignment.CapitalCenter, Theme.Ink).Top(60, 304, 30),
        Text("", 32, Theme.Muted, FontWeight.SemiBold, TextAlignment.UpperCenter, wrap: true).Top(90, 368, 40)
            .Do(built => cell.description = built.AddComponent<PhraseLocalizationRichTextUI>()),
        action ?? Area()).With<CentredInList>())).Layout(height: action is null ? 440 : 610);

    public override void SetData(BaseScrollData data)
    {
        base.SetData(data);
        if (data is not EmptyListData empty)
            return;
        picture.Sprite = Sprites.Get($"notices/{empty.picture}");
        description.SetAndUpdate(empty.descriptionKey);
    }
}

/// <summary>Moves the content of a short list's last row to the middle of the room that the rows leave.</summary>
sealed class CentredInList : Component
{
    /// <summary>The list tells when its rows or its window have another size.</summary>
    protected override void OnEnable() =>
        ListenWhileEnabled(GetComponentInParent<RecyclingList>()?.ScrollRect.OnValueChanged, _ => FindPlace());

    /// <summary>By then the list knows the row's place.</summary>
    protected override void OnStart() => FindPlace();

    void FindPlace()
    {
        if (GetComponentInParent<RecyclingList>()
            is { ScrollRect: { Viewport: { } window, Content: { } rows }, Delegate: BaseTabController list }
            && GetComponentInParent<RecyclingCell>() is { } cell && list.Rows.Skip(cell.DataIndex + 1).All(static row => row is EmptyData))
            RectTransform.AnchoredPosition = new Vector2(0, -MathF.Max(0, window.Height - rows.Height) / 2);
    }
}

public sealed class EmptyViewCell : BaseScrollViewCell
{
    public static Element Build(float height = 8) => Area().Named("space").With<EmptyViewCell>().Layout(height: height);

    public override void SetData(BaseScrollData data) { }
}
