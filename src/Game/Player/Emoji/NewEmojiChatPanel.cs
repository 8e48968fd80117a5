using Harbinet.Social;

namespace Harbinet.Emoji;

/// <summary>All emoji, for a chat: an owned one is sent, any other is offered for sale.</summary>
public sealed class NewEmojiChatPanel : Component
{
    ChatKeyboardController keyboard = null!;
    Transform content = null!;
    ScrollRect scroll = null!;
    EmojiOffer offer = null!;

    static EmojiManager Manager => ServiceLocator.EmojiManager;

    public static Element Build(ChatKeyboardController keyboard) => Driven<NewEmojiChatPanel>(panel => Area(
        ScrollView(Axis.Vertical, 0,
            ChatEmojiKeyBoardController.EmojiGrid(keyboard).Do(built => (panel.content, panel.keyboard) = (built.Transform, keyboard)))
            .Out<ScrollRect>(scroll => panel.scroll = scroll),
        EmojiOffer.Build(() => panel.scroll, () => Manager.GetEmojiCollection(panel.Initialize))
            .Out<EmojiOffer>(offer => panel.offer = offer)));

    /// <summary>The owned ones first, in the player's order.</summary>
    public void Initialize()
    {
        if (!this.IsPresent())
            return;
        content.Clear();
        foreach (var config in Manager.EmojiConfigs.OrderBy(static config => Manager.GetEmojiPosition(config.Id)))
            ChatNewEmojiButton.Build().Named(config.Id)(content).GetComponent<ChatNewEmojiButton>()!
                .Fill(config, Manager.CheckEmojiOwned(config.Id), OnEmojiClicked);
    }

    public void OnEmojiClicked(string emojiId)
    {
        if (!Manager.CheckEmojiOwned(emojiId))
        {
            offer.Open(emojiId, (RectTransform)content.Find(emojiId)!);
            return;
        }

        keyboard.AddNewEmojiToText(emojiId);
        keyboard.CloseEmojiPanel();
    }

    public void OnTabChanged() => offer.Close();

    protected override void OnStart() => Initialize();
}

/// <summary>An emoji of a chat's panel. One that isn't owned is grey, and shows how it moves when it is tapped.</summary>
public sealed class ChatNewEmojiButton : Component
{
    Transform emojiStaticSocket = null!;
    SceneObject? _emojiStaticInstance, _emojiAnimatedInstance;

    public static Element Build() => Driven<ChatNewEmojiButton>(static button => Area(
        Picture("emoji/cell").Fill(),
        Area().Inset(12).Do(built => button.emojiStaticSocket = built.Transform)).Named("Face")).Pressable().AsSwitch();

    public void Fill(Serialization_EmojiConfig config, bool isOwned, Action<string>? onEmojiClicked)
    {
        _emojiStaticInstance =
            ServiceLocator.EmojiManager.GetStaticEmojiTemplate(config.Id)?.Instantiate(emojiStaticSocket, isGrey: !isOwned);
        GetComponent<Button>()!.OnClick.AddListener(() =>
        {
            if (!isOwned)
                Animate(config.Id);
            onEmojiClicked?.Invoke(config.Id);
        });
    }

    public void Animate(string configId)
    {
        if (_emojiAnimatedInstance is not null)
            return;
        _emojiStaticInstance?.SetActive(false);
        _emojiAnimatedInstance = ServiceLocator.EmojiManager.GetAnimatedEmojiTemplate(configId)
            .Instantiate(emojiStaticSocket, isGrey: true, ended: TurnOffAnimatedTemplate);
    }

    void TurnOffAnimatedTemplate()
    {
        Destroy(_emojiAnimatedInstance);
        _emojiAnimatedInstance = null;
        _emojiStaticInstance?.SetActive(true);
    }
}
