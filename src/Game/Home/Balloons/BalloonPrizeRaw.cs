using System.Globalization;
using Harbinet.Economy;

namespace BalloonSystem;

/// <summary>One row of prizes in a balloon.</summary>
public sealed class BalloonPrizeRaw : Component
{
    /// <summary>How wide the texts of a row may be together.</summary>
    public float maxLength = 250;

    public int maxPrizeInRaw = 3;

    BalloonPrize ruler = null!;
    float _accumulatedLength;
    int _instances;

    public static Element Build() => Row(26).With<BalloonPrizeRaw>(static row =>
        row.ruler = BalloonPrize.Build().Hidden()(row.Transform).GetComponent<BalloonPrize>()!);

    public bool HasSpace(string text) => maxLength > _accumulatedLength + GetTextLength(text) && _instances < maxPrizeInRaw;

    public float GetTextLength(string text) => ruler.GetLengthForText(text);

    /// <summary>An emoji that the player has already, or that doesn't exist, is left out.</summary>
    public void SetPrize(Prize prize)
    {
        var id = prize.Id.Split('.');
        var family = id[0].ToEnum<FamilyType>(ignoreCase: true);
        var emoji = family == FamilyType.Emoji ? NewEmoji(id.ElementAtOrDefault(1)) : null;
        if (family == FamilyType.Emoji && emoji is null)
            return;
        var cell = BalloonPrize.Build()(Transform).GetComponent<BalloonPrize>()!;
        Action<Prize> fill = family switch
        {
            FamilyType.Avatar => cell.SetAvatarData,
            FamilyType.TableUnlock => cell.SetTableUnlockData,
            FamilyType.Emoji => it => cell.SetEmojiData(it, emoji!),
            _ => cell.SetData,
        };
        fill(prize);
        _accumulatedLength += GetTextLength(prize.Text);
        _instances++;
    }

    static Serialization_EmojiConfig? NewEmoji(string? number) =>
        int.TryParse(number, CultureInfo.InvariantCulture, out var id) && ServiceLocator.EmojiManager is var emoji
        && emoji.EmojiConfigs.FindById(id) is { } config && !emoji.CheckEmojiOwned(config.Id) ? config : null;
}

/// <summary>A prize in a balloon: its picture, and how much of it.</summary>
public sealed class BalloonPrize : Component
{
    Image image = null!;
    TextLabel text = null!;

    public static Element Build() => Row(8).Named("Prize").With<BalloonPrize>(static cell => cell.Transform.Build(
        Icon("icons/gift", 60).Out<Image>(it => (cell.image, it.PreserveAspect) = (it, true)),
        Text("", 34, weight: FontWeight.ExtraBold).Out<TextLabel>(it => (cell.text, it.AutoSize) = (it, false))));

    public void SetData(Prize prize) => (image.Sprite, text.Text) = (prize.Sprite, prize.Text);

    public void SetAvatarData(Prize prize) => SetFamilyData(prize, FamilyType.Avatar);

    /// <summary>It moves once.</summary>
    public void SetEmojiData(Prize prize, Serialization_EmojiConfig emoji)
    {
        SetFamilyData(prize, FamilyType.Emoji);
        ServiceLocator.EmojiManager.GetAnimatedEmojiTemplate(emoji.Id).Instantiate(image.Transform);
        image.Enabled = false;
    }

    public void SetTableUnlockData(Prize prize)
    {
        image.Sprite = prize.Sprite;
        text.SceneObject.SetActive(false);
        EnlargeImageDimension(130);
    }

    public void EnlargeImageDimension(float size)
    {
        var layout = image.GetComponent<LayoutElement>()!;
        layout.PreferredWidth = layout.PreferredHeight = size;
        GetImageRectTransform().SizeDelta = new Vector2(size);
    }

    public RectTransform GetImageRectTransform() => image.RectTransform;

    public float GetLengthForText(string measured)
    {
        text.Text = measured;
        return text.PreferredWidth;
    }

    void SetFamilyData(Prize prize, FamilyType family)
    {
        (image.Sprite, text.Text) = (prize.Sprite, family.ToString().ToUpperInvariant());
        EnlargeImageDimension(110);
    }
}
