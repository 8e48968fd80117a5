using Harbinet.Emoji;
using Zivazo.ChatPacks.UI;
using Zivazo.ChatPacks.UI.Balloon;

namespace Harbinet.Social.Gallery;

/// <summary>The older quick chat, whose words send nothing, and a player's balloon with all that it could show.</summary>
[Scene("Gallery.QuickChat")]
sealed class QuickChatGallery : ScreenScene
{
    static readonly ClassicEmoji[] Pictures = [.. ClassicEmoji.All];

    protected override Element Content()
    {
        PlayerBalloon balloon = null!;
        GameChatUI panel = null!;
        if (ServiceLocator.MainConfig.emoji is null or [])
            ServiceLocator.MainConfig.emoji =
                [.. Enumerable.Range(200, 8).Select(static number => new Serialization_EmojiConfig { _id = number, pack = "sun" })];
        return Area(
            Backdrop("table/room"),
            Area(
                Portrait("curls", "Milo").At(new Vector2(0.2f, 0.5f), 0, -30),
                PlayerBalloon.Build(AnimatedEmojiChatBalloon.Build(), EmojiChatBalloon.Build(), TextChatBalloon.Build(),
                        ZivazoContractBalloon.Build(), CoincheContractBalloon.Build(), UntranslatedTextBalloon.Build())
                    .Size(400, 130).At(new Vector2(0.6f, 0.5f)).Out<PlayerBalloon>(built => (balloon = built).PointAt(isBeside: true)))
                .Size(920, 300).In(new(0.5f, 0.5f, 0, 700), new(0.5f, 0.5f, -475, 300)),
            PaperPanel(Column(14,
                    Style("Emoji", () => balloon.Display(203, new ChatBalloonStyle())),
                    Style("Picture", () => Show(new ChatBalloonStyle(), new() { sprite = Sprites.Get(Pictures[0].Picture) })),
                    Style("Phrase", () => Show(new ChatBalloonStyle(), new() { phrase = "quick_chat_hello" })),
                    Style("Taken", () => Show(new ZivazoContractBalloonStyle(), new() { phrase = "quick_chat_thanks" })),
                    Style("Bid", () => Show(new CoincheContractBalloonStyle(),
                        new() { phrase = "quick_chat_bid", args = [110], sprite = Sprites.Get("suits/hearts") })),
                    Style("Plain text", () => Show(new UntranslatedTextBalloonStyle(), new() { phrase = "<b>{0}</b>" })))
                .Fill(60, 50, 60, 50))
                .Size(920, 640).In(new(0.5f, 0.5f, 0, 210), new(0.5f, 0.5f, -475, -180)),
            PaperPanel(
                Chat().Fill(40, 170, 40, 40)
                    .Out<GameChatUI>(built => (panel = built).Init(chat => balloon.Display(chat.Id, new ChatBalloonStyle()))),
                SunButton("Open the chat", () => panel.SceneObject.SetActive(true)).Named("open").Bottom(110, 40, 44))
                .Size(920, 720).In(new(0.5f, 0.5f, 0, -500), new(0.5f, 0.5f, 475)));

        void Show(BalloonStyle style, BalloonContents contents) => balloon.Display(0, new Fixed(style, contents));
    }

    static Element Style(string name, Action show) => CreamButton(name, show, size: 32).Layout(height: 76);

    static Element Chat() => Driven<GameChatUI>(static chat =>
    {
        ChatGridContentManager grids = null!;
        ChatHeaderButton[] heads = [null!, null!];
        chat.refreshContents.AddListener(() => Fill(chat, grids));
        return Area(
            WideRow(20,
                Head("Emoji", 0, chat.SetEmojiTab, heads),
                Head("Words", 1, chat.SetWordsTab, heads)).Top(76),
            Area(Area().Named("Emoji page").With<GridLayoutGroup>(Four), Area().Named("Words page").With<GridLayoutGroup>(Two))
                .Fill(top: 96).With<ActiveChildSelector>(),
            Area().Hidden()
                .With<ChatGridContentManager>(it => (grids, it.imageTemplate, it.textTemplate) = (it, PictureButton(), WordButton())));
    });

    static Element PictureButton() => Area(
        Picture("ui/well").Fill(),
        Area().Inset(12).With<Image>(static image => image.RaycastTarget = false).Named("EmojiIcon")).With<ChatContentButton>();

    static Element WordButton() => Area(Picture("ui/key").Fill(), Text("", 32).Fill(16, 8, 16, 8)).With<ChatContentButton>(static button =>
        (button.elementsContentType, button.elementText) =
            (ChatContentType.TEXT, button.GetComponentInChildren<TextLabel>(includeInactive: true)));

    static Element Head(string id, int place, Action open, ChatHeaderButton[] heads) => Area(
            Text(id, 38, Theme.Muted, FontWeight.ExtraBold),
            Picture("ui/progress-sun").Named("Line").Bottom(10).Hidden(place > 0))
        .With<ChatHeaderButton>(head =>
        {
            head.myID = id;
            head.bgType = ChatHeaderButton.BackgroundType.TEXT;
            head.focusColor = Theme.Ink;
            head.unfocusColor = Theme.Muted;
            heads[place] = head;
        })
        .Do(static built => built.GetComponent<ChatHeaderButton>()!.bottomDivider = built.Find("Line")!)
        .Pressable(() =>
        {
            heads[place].OnButtonClicked();
            Array.ForEach(heads, head => head.OnUnfocus(id));
            open();
        });

    /// <summary>Pictures send a moving emoji; words only close the panel.</summary>
    static void Fill(GameChatUI chat, ChatGridContentManager grids)
    {
        grids.imagesMapper.wraps =
            [.. Pictures.Select(static emoji => new SmilesIconsMapper.SmileIconMapWrapper(emoji.Picture, Sprites.Get(emoji.Picture)))];
        grids.chatConfigs.chatConfigs =
        [
            new() { Category = "smiles", words = [.. Pictures.Take(8).Select(static emoji => emoji.Picture)] },
            new()
            {
                Category = "words", contentType = ChatContentType.TEXT,
                words = ["quick_chat_hello", "quick_chat_well_played", "quick_chat_thanks", "quick_chat_oops"],
            },
        ];
        Put("Emoji page", "smiles", static (chat, place) =>
            chat.OnChatButtonClick(NewEmojiChatElement.Create(NewEmojiChatElement.MIN_CHAT_ID + place)!));
        Put("Words page", "words", static (chat, _) => chat.SceneObject.SetActive(false));

        void Put(string page, string category, Action<GameChatUI, int> pressed)
        {
            var target = chat.GetComponentInChildren<ActiveChildSelector>(includeInactive: true)!.Transform.Find(page)!;
            target.Clear();
            foreach (var (place, button) in grids.GetElementsByID(category).Index())
            {
                button.Transform.SetParent(target, worldPositionStays: false);
                button.Adjust(element => element.Pressable(() => pressed(chat, place)));
            }
        }
    }

    static void Four(GridLayoutGroup grid) => Columns(grid, 4, new Vector2(180, 170));

    static void Two(GridLayoutGroup grid) => Columns(grid, 2, new Vector2(384, 110));

    static void Columns(GridLayoutGroup grid, int count, Vector2 cell)
    {
        grid.Constraint = GridConstraint.FixedColumnCount;
        grid.ConstraintCount = count;
        grid.CellSize = cell;
        grid.Spacing = new Vector2(24);
    }

    /// <summary>Players can only send emoji, so what the other styles show is given to them here.</summary>
    sealed class Fixed(BalloonStyle style, BalloonContents contents) : BalloonStyle
    {
        public override void Fill(PlayerBalloon balloon, BalloonContents _) => style.Fill(balloon, contents);
    }
}
