namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>A bid of Coinche: a phrase with its points, and the suit.</summary>
public sealed class CoincheContractBalloon : Component
{
    public PhraseLocalizedTextArgs value = null!;
    public Image suit = null!;

    public static Element Build() => Driven<CoincheContractBalloon>(static view => Row(12,
        Text("", 40).With<PhraseLocalizedTextArgs>(phrase => view.value = phrase),
        Icon("suits/hearts", 46).Out<Image>(image => view.suit = image)));

    public void Setup(BalloonStyle style, BalloonContents contents)
    {
        (value.Args, value.PhraseName) = (contents.args, contents.phrase ?? "");
        value.UpdateLocalization();
        suit.SceneObject.SetActive(contents.sprite is not null);
        if (contents.sprite is not null)
            suit.Sprite = contents.sprite;
    }
}
