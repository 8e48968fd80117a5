namespace Harbinet.Social;

/// <summary>One button of a page: a phrase or a picture.</summary>
public sealed class ChatContentButton : Component
{
    public ChatContentType elementsContentType;
    public string translationKey = "", imageKey = "";
    public TextLabel? elementText;
    public Image? elementImage;
}

/// <summary>Makes the buttons of the older quick chat's pages.</summary>
public sealed class ChatGridContentManager : Component
{
    const string PictureName = "EmojiIcon";

    public ChatConfigs chatConfigs = new();
    public Element imageTemplate = null!, textTemplate = null!;
    public SmilesIconsMapper imagesMapper = new();

    /// <summary>Nothing for a page that there isn't, and for a mixed one.</summary>
    public SceneObject[] GetElementsByID(string categoryID) =>
        Array.Find(chatConfigs.chatConfigs, config => config.Category == categoryID) switch
        {
            { contentType: ChatContentType.IMAGE } config => [.. GatherImages(config)],
            { contentType: ChatContentType.TEXT } config => [.. GatherTexts(config)],
            _ => [],
        };

    public List<SceneObject> GatherTexts(ChatConfig config) => [.. config.words.Select(word => Make(textTemplate, button =>
    {
        button.translationKey = word;
        button.elementText!.Text = PhraseLocalization.GetTranslationText(word) ?? "";
    }))];

    public List<SceneObject> GatherImages(ChatConfig config) => [.. config.words.Select(word => Make(imageTemplate, button =>
    {
        button.imageKey = word;
        button.elementImage = button.SceneObject.Find(PictureName)!.GetComponent<Image>()!;
        button.elementImage.Sprite = imagesMapper.GetImage(word);
    }))];

    SceneObject Make(Element template, Action<ChatContentButton> fill)
    {
        var built = template(Transform);
        fill(built.GetComponent<ChatContentButton>()!);
        return built;
    }
}

/// <summary>The pictures of the emoji page, by their keys.</summary>
public sealed class SmilesIconsMapper
{
    public SmileIconMapWrapper[] wraps = [];

    public Sprite? GetImage(string imageKey)
    {
        if (wraps is [])
            return null;
        var found = Array.Find(wraps, wrap => wrap.imageKey == imageKey);
        if (found is null)
            Log.Error($"Key {imageKey} not found in SmilesIconsMapper");
        return found?.imageValue;
    }

    public sealed record SmileIconMapWrapper(string imageKey, Sprite imageValue);
}

/// <summary>The head of a page: underlined and coloured while the page is open.</summary>
public sealed class ChatHeaderButton : Component
{
    public enum BackgroundType
    {
        IMAGE = 0,
        TEXT = 1,
    }

    public BackgroundType bgType;
    public ChatContentType elementsContentType;
    public SceneObject bottomDivider = null!;
    public Color focusColor, unfocusColor;
    public string myID = "";

    public void OnButtonClicked() => OnFocus();

    public void OnFocus()
    {
        ShowBottomDivider();
        HighlighText();
    }

    /// <param name="buttonID">The head that has been chosen; its own changes nothing.</param>
    public void OnUnfocus(string buttonID)
    {
        HideBottomDivider(buttonID);
        UnHighlighText(buttonID);
    }

    public void ShowBottomDivider() => bottomDivider.SetActive(true);

    public void HideBottomDivider(string buttonID)
    {
        if (buttonID != myID)
            bottomDivider.SetActive(false);
    }

    public void HighlighText() => Colour(focusColor);

    public void UnHighlighText(string buttonID)
    {
        if (buttonID != myID)
            Colour(unfocusColor);
    }

    void Colour(Color color) =>
        SceneObject.Find(bgType == BackgroundType.TEXT ? "Text" : "Icon")!.GetComponent<Graphic>()!.Color = color;
}
