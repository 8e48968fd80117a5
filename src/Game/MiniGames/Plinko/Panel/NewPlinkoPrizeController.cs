using Harbinet.Economy;
using Harbinet.MiniGames;
using Harbinet.Store.Backend;

namespace Harbinet.Events;

/// <summary>A slot of the peg board with its prize, which pops up whenever it is another.</summary>
public sealed class NewPlinkoPrizeController : Component
{
    public Image prizeImage = null!;
    public TextLabel prizeAmount = null!;

    /// <summary>Seconds between one slot and the next.</summary>
    public float siblingIndexDelay = 0.1f;

    Image cup = null!;
    Transform content = null!;
    string? _previous;

    /// <summary>It has caught the ball.</summary>
    public bool IsLit
    {
        set =>
            (cup.Sprite, prizeAmount.Color) = (Sprites.Get(value ? "plinko/slot-lit" : "plinko/slot"), value ? Theme.OnSun : Color.White);
    }

    /// <summary>Where the ball lies, in the world.</summary>
    public Vector3 Rest => prizeImage.Transform.Position;

    public static Element Build() =>
        Picture("plinko/slot").At(new Vector2(0.5f, 0), pivot: new Vector2(0.5f, 0)).With<NewPlinkoPrizeController>(static it =>
        {
            it.cup = it.GetComponent<Image>()!;
            Area(
                Icon("icons/coin", 92).At(new Vector2(0.5f, 1), 0, -76, new Vector2(0.5f))
                    .Out<Image>(image => (it.prizeImage, image.PreserveAspect) = (image, true)),
                WhiteText("", 40, shadow: Color.Clear).Size(150, 56).At(new Vector2(0.5f, 1), 0, -153, new Vector2(0.5f))
                    .Out<TextLabel>(label => it.prizeAmount = label)
            ).Do(built => it.content = built.Transform)(it.Transform);
        });

    public void SetupGraphics(PlinkoPrize plinkoPrize, bool isNextRedeem)
    {
        var amounts = plinkoPrize.rewards.AggregateAmounts();
        var prize = new PrizeContainer(amounts).Prizes.FirstOrDefault();
        (prizeImage.Sprite, prizeAmount.Text) = (prize?.Sprite, prize?.Text ?? "");
        prizeImage.SceneObject.SetActive(amounts.Length < 2);
        prizeAmount.SceneObject.SetActive(amounts.Length < 2);
        MarkAsSource(isNextRedeem ? amounts.FirstOrDefault()?.id : null);

        var key = $"{prizeImage.Sprite?.GetHashCode()}{prizeAmount.Text}";
        if (key == _previous)
            return;
        _previous = key;
        Tweens.Kill(content);
        content.LocalScale = new Vector3(0, 0, 1);
        content.TweenScale(1, 0.35).SetEase(Ease.OutBack).SetDelay(siblingIndexDelay * Transform.SiblingIndex + 0.5);
    }

    /// <summary>The next prize pops up even if it is the same.</summary>
    public void InvalidatePreviousPrize() => _previous = null;

    /// <summary>What is won here flies from here.</summary>
    void MarkAsSource(string? id)
    {
        if (GetComponent<CurrencySource>() is { } former)
            Destroy(former);
        if (id is not null)
            SceneObject.AddComponent<CurrencySource>(source =>
                source.type =
                    Consts.CurrencyIdToCurrencyType.TryGetValue(id, out var currency) ? currency : Economy.CurrencyType.Ingredients);
    }
}
