using System.Text.RegularExpressions;
using Harbinet.Foundation;
using ILogger = Harbinet.Foundation.ILogger;

namespace Harbinet.Support;

/// <summary>The head of the help desk, where one is wanted. Whoever puts it there listens.</summary>
public sealed class HelpDeskHeader : Component
{
    public event EventHandler? ContactUs;

    public void FireContactUs() => ContactUs?.Invoke(this, EventArgs.Empty);
}

/// <summary>A label in the words of the help desk's own configuration.</summary>
public sealed class HelpDeskLocalizedText : Component
{
    static readonly ILogger Logger = LogManager.GetLogger<HelpDeskLocalizedText>();

    public TextLabel? _text;
    public HelpDeskRootController? rootController;

    string _phrase = "", _fallback = "";
    bool _useFallback;

    public string Phrase { get => _phrase; set => Change(ref _phrase, value); }

    /// <summary>Shown for a phrase without a translation, if <see cref="UseFallback"/> says so.</summary>
    public string Fallback { get => _fallback; set => Change(ref _fallback, value); }

    public bool UseFallback { get => _useFallback; set => Change(ref _useFallback, value); }

    public string? Localize(string phrase) => rootController?.Localize(phrase);

    protected override void OnWakeUp()
    {
        _text ??= GetComponent<TextLabel>();
        rootController ??= GetComponentInParent<HelpDeskRootController>(includeInactive: true);
        if (rootController is null)
            Logger.Error("HelpDeskController not present");
    }

    protected override void OnEnable() => Refresh();

    void Change<T>(ref T field, T value)
    {
        if (Equals(field, value))
            return;
        field = value;
        Refresh();
    }

    void Refresh()
    {
        if ((Localize(_phrase) ?? (_useFallback && _fallback != "" ? _fallback : null)) is { } text)
            _text?.Text = text;
    }
}

/// <summary>Opens the links in a text: &lt;link="https://example.org"&gt;like this&lt;/link&gt;.</summary>
public sealed partial class TextHyperLink : Component, IPointerClickHandler
{
    readonly List<(int From, int To, string Address)> links = [];

    public TextLabel? label;

    public void OnPointerClick(PointerEvent e)
    {
        var place = label!.GetIndexAt(e.LocalPosition(label.Transform));
        if (links.Find(link => place >= link.From && place < link.To) is { Address: { } address })
            Application.OpenUrl(address);
    }

    protected override void OnWakeUp()
    {
        label ??= GetComponent<TextLabel>()!;
        label.RaycastTarget = true;
        // The tags are taken out, and remembered as places in the text that is left.
        label.Text = Link.Replace(label.Text, match =>
        {
            var from = match.Index - links.Sum(static link => link.Address.Length + "<link=\"\"></link>".Length);
            links.Add((from, from + match.Groups[2].Length, match.Groups[1].Value));
            return $"<color=teal>{match.Groups[2].Value}</color>";
        });
    }

    [GeneratedRegex("<link=\"([^\"]*)\">(.*?)</link>", RegexOptions.Singleline)]
    private static partial Regex Link { get; }
}
