namespace Zivazo;

/// <summary>A small good: its picture, and below it how much of it.</summary>
public sealed class CurrencyBox : Component
{
    public static Element Build(string icon) => Build(Icon(icon, 80));

    public static Element Build(Element icon) => Area(
        icon.At(new Vector2(0.5f, 1), 0, -40),
        Text("", 30, Theme.Gain, FontWeight.ExtraBold).Bottom(36)).Size(100, 118).Layout(100, 118).With<CurrencyBox>();

    public void SetValue(string text) => GetComponentInChildren<TextLabel>()!.Text = text;

    public Tween Count(long from, long to, double seconds) =>
        GetComponentInChildren<TextLabel>()!.TweenNumber(from, to, seconds, static value => $"+{value}");
}
