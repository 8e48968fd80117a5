namespace Harbinet.Protocol;

/// <summary>A page with a known text, by which the game tells its server from a network that only pretends to answer.</summary>
/// <param name="Data">What the page says.</param>
/// <param name="UseEquals">The page is nothing but that text.</param>
public readonly record struct CheckAddress(string Url, string Data, bool UseEquals, string Type)
{
    public static readonly IReadOnlyList<CheckAddress> All =
    [
        new("/probe/status.txt", "Microsoft NCSI", true, "Microsoft"),
        new("/probe/success.html", "<TITLE>Success</TITLE>", false, "Apple"),
        new("/probe/check.html", "<TITLE>Lorem Ipsum</TITLE>", false, "Ubuntu"),
        new("/probe/blank", "", true, "GoogleBlank"),
    ];

    public bool Accepts(string page) =>
        UseEquals ? page.Equals(Data, StringComparison.OrdinalIgnoreCase) : page.Contains(Data, StringComparison.OrdinalIgnoreCase);
}
