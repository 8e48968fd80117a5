using Harbinet.Economy;

namespace Harbinet.Tournament;

/// <summary>The frame of a number on a drum, in the colours of a level. Labels of its own, if it has any, count up.</summary>
public sealed class SlotNumberMachineController : Component
{
    public Image border = null!;
    public Sprite goldBorder = Sprites.Get("tournament/drum-gold"), silverBorder = Sprites.Get("tournament/drum-silver");

    /// <summary>The units first.</summary>
    public TextLabel[] numbers = [];

    /// <summary>A token and three digits, which a <see cref="SpinningPrizeNumberController"/> lets roll.</summary>
    public static Element Build() => Driven<SlotNumberMachineController>(static drum => Area(
        Picture("tournament/drum-silver").Fill().Out<Image>(image => drum.border = image),
        Icon("icons/token", 68).At(new Vector2(0.5f), -106),
        SpinningPrizeNumberController.Drums(3, Theme.Ink).Scaled(0.72f).Size(268, 116).At(new Vector2(0.5f), 38))).Size(420, 120);

    public void Init(bool isGold, long startingValue, long targetValue, float animationTime, float delay)
    {
        border.Sprite = isGold ? goldBorder : silverBorder;
        SetValue(startingValue);
        var shown = (float)startingValue;
        if (startingValue != targetValue)
            Tweens.To(() => shown, value => SetValue(shown = value), targetValue, animationTime).SetDelay(delay).SetTarget(this);
    }

    /// <summary>A place that the number doesn't reach shows a zero.</summary>
    public void SetValue(float value)
    {
        var left = (long)MathF.Round(value);
        foreach (var label in numbers)
            (label.Text, left) = ($"{left % 10}", left / 10);
    }
}

/// <summary>A prize that says which of several it is.</summary>
public sealed class WeeklyPrizeContainer : Component
{
    public int index;

    Action<int>? onPrizeClicked;

    public void Fill(Action<int> onPrizeClicked, int index) => (this.onPrizeClicked, this.index) = (onPrizeClicked, index);

    public void OnClick() => onPrizeClicked?.Invoke(index);
}
