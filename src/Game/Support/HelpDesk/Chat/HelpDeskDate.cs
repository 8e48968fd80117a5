namespace Harbinet.Support;

/// <summary>The line above the messages of one day.</summary>
public sealed class HelpDeskDate : Component
{
    public TextLabel dateField = null!;
    public string format = "{0:dd MMMM yyyy}";

    public static Element Build() => Area(
        Row(24, Line(), Text("", 26, Theme.Muted).Out<TextLabel>(static label => label.AutoSize = false), Line())
    ).Layout(height: 64).Do(static built =>
        built.AddComponent<HelpDeskDate>(it => it.dateField = built.GetComponentInChildren<TextLabel>(includeInactive: true)!));

    public void Display(DateTime date, IFormatProvider provider) =>
        dateField.Text = string.Format(provider, format, date).ToUpper(provider as System.Globalization.CultureInfo);

    static Element Line() => Fill(Color.Hex("E3C48D")).Layout(height: 3, flexibleWidth: 1);
}
