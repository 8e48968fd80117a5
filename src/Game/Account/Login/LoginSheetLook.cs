using Harbinet.Protocol;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Account;

/// <summary>What the login sheet looks like: the host holds the key, upright above the paper, wide beside the fields.</summary>
static class LoginSheetLook
{
    public static readonly Color WrongText = Color.Hex("C23A28");

    const float Gap = 20, FieldHeight = 138, ChoiceHeight = 90, ButtonHeight = 126, WarningHeight = 118, LineHeight = 44, LinkHeight = 56;
    const float Above = 96, Below = 44, Side = 46;
    const float HostWidth = 400;

    /// <summary>As high as its fields need. Wide, the two passwords stand side by side.</summary>
    public static PopupShape ShapeOf(LoginSheet sheet)
    {
        var height = Above + LineHeight + ChoiceHeight + FieldHeight + PasswordsHeight(sheet) + 2 * LineHeight
            + ButtonHeight + LinkHeight + 6 * Gap + Below + (LoginSheet.IsReadable ? WarningHeight + Gap : 0);
        return ScreenShape.IsLandscape ? new(new(1240, height)) : PopupShape.OfHeight(height, 420);
    }

    public static Element Build(LoginSheet sheet) => Area(
        Icon("hosts/host-key", 560).At(Vector2.One, pivot: new(0.5f, 0)).Named("host").Shaped(static (host, isWide) =>
        {
            host.AnchorMin = host.AnchorMax = isWide ? Vector2.Zero : new Vector2(0.5f, 1);
            host.Pivot = new(0.5f, 0);
            host.AnchoredPosition = isWide ? new(HostWidth / 2 + 20, 12) : new(0, -70);
        }),
        PopupPanel("login_title".GetLocalization(), sheet.Cancel, false,
            Column(Gap,
                Text(Place(), 30, Theme.Muted).Verbatim().Layout(height: LineHeight).Named("place"),
                Area(Choice(sheet.IsCreating ? 1 : 0, index => sheet.SetCreating(index == 1),
                        "login_enter".GetLocalization(), "login_new".GetLocalization()).Fill().Named("login-mode"))
                    .Layout(height: ChoiceHeight),
                Field("login_name", "glyphs/person", sheet.Next, isSecret: false, LoginRules.LongestName)
                    .Layout(height: FieldHeight).Named("login-name").Out<LoginField>(field => sheet.nameField = field),
                Area(
                    Field("login_password", "glyphs/key", sheet.Next, isSecret: true, LoginRules.LongestPassword).Named("login-password")
                        .Out<LoginField>(field => sheet.passwordField = field),
                    Field("login_again", "glyphs/key", sheet.Next, isSecret: true, LoginRules.LongestPassword).Named("login-again")
                        .Out<LoginField>(field => sheet.againField = field)
                ).With<PasswordPlaces>(places => places.Sheet = sheet),
                Text("login_keep_safe".GetLocalization(), 28, Theme.Muted, wrap: true).Layout(height: 2 * LineHeight).Named("login-remark")
                    .Out<TextLabel>(label => sheet.remark = label),
                Warning().Layout(height: WarningHeight).Hidden(!LoginSheet.IsReadable),
                SunButton("login_create".GetLocalization(), sheet.Submit, size: Theme.MainButtonText).Layout(height: ButtonHeight)
                    .Named("login-submit").Out<Button>(button => sheet.submit = button).Out<TextLabel>(label => sheet.submitText = label)
                    .Containing(BusySign(56, Theme.OnSun).At(new Vector2(0.5f)).Hidden().Do(built => sheet.busy = built)),
                Link("login_have_code", sheet.EnterCode).Layout(height: LinkHeight).Named("login-code")
            ).Shaped(static (column, isWide) => column.Stretch(isWide ? HostWidth + 40 : Side, Below, Side, Above)))
    ).Shaped(PutHostBehindPaper);

    /// <summary>Upright the host looks over the paper's edge; wide he stands before it.</summary>
    internal static void PutHostBehindPaper(RectTransform picture, bool isWide) => picture.Find("host")!.SiblingIndex = isWide ? 1 : 0;

    static string Place() =>
        ChosenServer.Address is { } address ? "login_place".GetLocalization(address) : "login_place_home".GetLocalization();

    static float PasswordsHeight(LoginSheet sheet) => sheet.IsCreating && !ScreenShape.IsLandscape ? 2 * FieldHeight + Gap : FieldHeight;

    static Element Field(string key, string sign, Action<string> submitted, bool isSecret, int limit) => Area(
        Text(key.GetLocalization(), 28, Theme.Muted, align: TextAlignment.CapitalLeft).Top(36, 0, 6),
        TextField<InputField>("", submitted: submitted, limit: limit, side: 92).Fill(top: 40).Containing(
            Icon(sign, 44, Theme.Muted.WithAlpha(0.75f)).At(new Vector2(0, 0.5f), 50),
            isSecret ? Eye() : Area())
    ).With<LoginField>(field =>
    {
        field.input = field.GetComponentInChildren<InputField>()!;
        field.input.IsMasked = isSecret;
        field.input.TextLabel!.FontSize = 36;
    });

    static Element Eye() => Area(Icon("glyphs/eye", 48, Theme.Teal).At(new Vector2(0.5f))).Size(84, 84)
        .At(new Vector2(1, 0.5f), -50).Named("show").Pressable().AsSwitch().Out<Button>(static eye => eye.IsTabStop = false)
        .Do(static built =>
            built.GetComponent<Button>()!.OnClick.AddListener(() => built.Transform.GetComponentInParent<LoginField>()!.ToggleMask(built)));

    static Element Warning() => Area(
        Picture("ui/well-chosen").Fill(),
        Icon("glyphs/lock-open", 60, Color.Hex("B4650E")).At(new Vector2(0, 0.5f), 66),
        Text("login_not_encrypted".GetLocalization(), 28, Theme.OnSun, align: TextAlignment.CapitalLeft, wrap: true).Fill(122, 8, 24, 8))
        .Named("not encrypted");

    static Element Link(string key, Action pressed) =>
        Area(Row(0, Text(key.GetLocalization(), 30, Theme.Teal).Containing(Fill(Theme.Teal).Bottom(3, 6)))).Pressable(pressed);

    /// <summary>Upright the second password stands below the first, wide beside it; alone, the first has all the room.</summary>
    internal sealed class PasswordPlaces : WindowFollower
    {
        public LoginSheet Sheet { get; set; } = null!;

        public override void FindPlace()
        {
            var (first, second) = ((RectTransform)Transform.GetChild(0), (RectTransform)Transform.GetChild(1));
            var isBeside = Sheet.IsCreating && ScreenShape.IsLandscape;
            SceneObject.GetOrAdd<LayoutElement>().PreferredHeight = PasswordsHeight(Sheet);
            first.Stretch();
            second.Stretch();
            if (isBeside)
            {
                first.AnchorMax = new(0.5f, 1);
                first.OffsetMax = new(-Gap / 2, 0);
                second.AnchorMin = new(0.5f, 0);
                second.OffsetMin = new(Gap / 2, 0);
            }
            else
            {
                first.AnchorMin = new(0, 1);
                first.OffsetMin = new(0, -FieldHeight);
                second.AnchorMax = new(1, 0);
                second.OffsetMax = new(0, FieldHeight);
            }
        }
    }
}
