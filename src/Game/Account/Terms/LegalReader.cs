using System.Text.RegularExpressions;

namespace Harbinet.Account;

/// <summary>Shows the server's legal documents within the game. Pages elsewhere go to the browser.</summary>
static class LegalReader
{
    const string Root = "/legal", Terms = Root + "/terms-conditions/latest/{0}.html",
        Privacy = Root + "/privacy-policy/{{0}}/latest/{0}.html";
    const double TimeOutSeconds = 10;

    /// <summary>In bytes, some hundred sheets of paper. A page of many megabytes would stop the window for good.</summary>
    const int LongestPage = 500_000;

    /// <summary>Some two hundred sheets. A few bytes are enough for each.</summary>
    const int MostLines = 5000;

    /// <summary>
    /// The languages of the game's tables, for which the check at the start doesn't wait. Players who speak one that a server has added are
    /// asked in the first.
    /// </summary>
    public static readonly DeviceLanguage[] Languages = [DeviceLanguage.English, DeviceLanguage.French];

    static PopupShape Shape => ScreenShape.IsLandscape ? new(new Vector2(1500, 940)) : PopupShape.OfHeight(1640);

    /// <summary>For the check before the first screen, and for the links in the settings.</summary>
    public static TermsAndConditions.Settings NewSettings(string nextScene) => new()
    {
        preferencesKey = ChosenServer.PreferenceKey("TermsAndConditions"),
        nextScene = nextScene,
        liveEndpointUrl = Root,
        devEndpointUrl = Root,
        translations = [.. Languages.Select(static language => new TermsAndConditions.Settings.Language
        {
            key = language,
            terms = string.Format(Terms, CodeOf(language)),
            policy = string.Format(Privacy, CodeOf(language)),
        })],
    };

    /// <summary>Where the server has said that its documents are, or else the places that are always there.</summary>
    public static (string Terms, string Policy) AddressesOr(TermsAndConditions.Settings.Language entry)
    {
        var status = TermsAndConditions.consentStatus;
        return (Or(status.termsConditions.url, entry.terms), Or(status.privacyPolicy.url, entry.policy.Replace("{0}", "zivazo")));

        static string Or(string said, string usual) => string.IsNullOrEmpty(said) ? usual : said;
    }

    public static void OpenPrivacyPolicy() =>
        Open(AddressesOr(new() { policy = string.Format(Privacy, CodeOf(Application.Language)) }).Policy);

    public static void Open(string address)
    {
        if (!address.StartsWith('/'))
        {
            AppLinks.OpenPage(address);
            return;
        }

        FrontDialog.Open("Legal reader", static () => Shape, close => PopupPanel("", close, false, Driven<Page>(page =>
        {
            page.address = address.Split('#')[0];
            return Area(
                ScrollView(Axis.Vertical, 22).WithScrollbar().Fill(56, 56, 40, 90)
                    .Do(list => page.lines = list.GetComponentInChildren<ScrollRect>(includeInactive: true)!.Content!),
                BusySign(100, Theme.Muted).At(new Vector2(0.5f)).Do(sign => page.busy = sign));
        })).Do(paper => paper.Find("title")!.SetActive(false)), canDismiss: true);
    }

    static string CodeOf(DeviceLanguage language) => language == DeviceLanguage.French ? "fr" : "en";

    /// <summary>A page of our own server's, which has only headings, paragraphs and lists.</summary>
    sealed class Page : Component
    {
        /// <summary>Without going back: a page that is all beginnings would take minutes.</summary>
        static readonly Regex Parts = new("<(h1|h2|p|li)>(.*?)</", RegexOptions.NonBacktracking);

        public string address = "";
        public RectTransform lines = null!;
        public SceneObject busy = null!;

        protected override void OnStart() => Load().Forget();

        async Task Load()
        {
            using var request = WebRequest.Get(address);
            request.TimeOut = TimeOutSeconds;
            request.Send();
            await Frames.Until(() => request.IsDone, this);
            busy.SetActive(false);
            var isReadable = request.IsSuccess && request.Bytes.Length <= LongestPage;
            if (!isReadable)
                Log.Warning($"The document {address} can't be read: {request.StatusCode}, {request.Bytes.Length} bytes {request.Error}");
            lines.Build(isReadable
                ? [.. Parts.Matches(request.Text).Take(MostLines)
                    .Select(static part => Line(part.Groups[1].Value, System.Net.WebUtility.HtmlDecode(part.Groups[2].Value)))]
                : [Line("p", "legal_unreadable".GetLocalization())]);
        }

        static Element Line(string tag, string text) => tag switch
        {
            "h1" => Words(text, 46, Theme.Ink, FontWeight.ExtraBold),
            "h2" => Words(text, 36, Theme.Ink, FontWeight.ExtraBold),
            "li" => Words($"•  {text}", 30, Theme.Ink, FontWeight.SemiBold),
            _ => Words(text, 30, Theme.Ink, FontWeight.SemiBold),
        };

        static Element Words(string text, float size, Color color, FontWeight weight) =>
            Text(text, size, color, weight, TextAlignment.UpperLeft, wrap: true)
                .Out<TextLabel>(static label => (label.AutoSize, label.Overflow, label.RichText) = (false, TextOverflow.Overflow, false));
    }
}
