namespace Zivazo;

/// <summary>A button that opens a web page; the address may be a phrase, so that each language has its own.</summary>
public sealed class URLButtonAction : Component
{
    public string url = "";

    Button? button;

    protected override void OnStart()
    {
        button = GetComponent<Button>();
        if (url.Length > 0)
            button?.OnClick.AddListener(Open);
    }

    protected override void OnDestroy() => button.OrNull()?.OnClick.RemoveListener(Open);

    void Open()
    {
        var address = PhraseLocalization.GetTranslationText(url) ?? url;
        // Addresses come with the configuration, and must not start anything but the browser.
        if (Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is ("http" or "https"))
            Application.OpenUrl(address);
        else
            Log.Warning($"'{address}' is no web address and was not opened.");
    }
}
