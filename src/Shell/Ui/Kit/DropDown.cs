namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>One text of several, chosen from a list that opens below it. Its <see cref="DropDown"/> holds them.</summary>
    public static Element DropDownList(Action<int>? chosen = null) => Column(6).Named("Choice").With<DropDown>(it =>
    {
        it.Transform.Build(
            Area(
                Picture("ui/field").Fill(),
                Text("", Theme.BodyText, Theme.Ink, FontWeight.SemiBold, TextAlignment.CapitalLeft)
                    .Fill(30, 0, 100, 0).Out<TextLabel>(label => it.Caption = label),
                Icon("glyphs/down", 44, Theme.Muted).At(new Vector2(1, 0.5f), -52)
            ).Layout(height: Theme.TouchTarget).Pressable(it.Toggle).Named("choice"),
            Column(4).Hidden().Do(list => it.List = list));
        if (chosen is not null)
            it.ValueChanged += chosen;
    });
}

/// <summary>Texts of which one is chosen.</summary>
public sealed class DropDown : Component
{
    const float RowHeight = 72;

    public event Action<int>? ValueChanged;

    public TextLabel Caption { get; set; } = null!;

    /// <summary>Shown while the player chooses.</summary>
    public SceneObject List { get; set; } = null!;

    public IReadOnlyList<string> Options { get; private set; } = [];

    public int Value { get; private set; }

    /// <summary>Pictures that the texts show by their names.</summary>
    public ITextSpriteSheet? Icons { get; set; }

    /// <summary>The chosen text; empty when there is nothing to choose.</summary>
    public string Text => Options.ElementAtOrDefault(Value) ?? "";

    public void SetOptions(IEnumerable<string> texts, int chosen = 0)
    {
        Options = [.. texts];
        List.Transform.Clear();
        List.Transform.Build([.. Options.Select((text, place) => Kit.Area(
            Kit.Picture("ui/well").Fill(),
            Kit.Text(text, 28, align: TextAlignment.CapitalLeft).Fill(30, 0, 30, 0).Out<TextLabel>(label => label.SpriteAsset = Icons)
        ).Layout(height: RowHeight).Pressable(() => Choose(place)).Named(text))]);
        SetValueWithoutNotify(chosen);
    }

    public void SetValueWithoutNotify(int place)
    {
        Value = place;
        (Caption.SpriteAsset, Caption.Text) = (Icons, Text);
    }

    public void Choose(int place)
    {
        SetValueWithoutNotify(place);
        List.SetActive(false);
        ValueChanged?.Invoke(place);
    }

    internal void Toggle() => List.SetActive(!List.ActiveSelf && Options.Count > 0);
}
