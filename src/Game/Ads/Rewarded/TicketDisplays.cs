using R3;

namespace Harbinet.Ads;

/// <summary>Counts the player's express tickets.</summary>
public sealed class ExpressTicketAmount : Component
{
    const double CountingTime = 0.35;

    public TextLabel amountText = null!;

    IDisposable? following;
    long _currentAmount;

    public void SetAmount(long oldAmount, long newAmount) => amountText.TweenNumber(oldAmount, _currentAmount = newAmount, CountingTime);

    protected override void OnEnable()
    {
        _currentAmount = Services.Get<ISorvelInventory>().GetCurrency(SkipTicketCall.Currency);
        following =
            ServiceLocator.ExpressTicketDataModel.ObservableExpressTicketAmount.Subscribe(amount => SetAmount(_currentAmount, amount));
    }

    protected override void OnDisable() => following?.Dispose();
}

/// <summary>Shows a ticket in the place of the video sign while the next video can be skipped.</summary>
public abstract class VideoRewardSwitcher : Component
{
    IDisposable? following;

    protected abstract void Show(Sprite sign);

    protected override void OnEnable() =>
        following = ServiceLocator.ExpressTicketDataModel.ObservableIcon.Subscribe(picture => Show(Sprites.Get(picture)));

    protected override void OnDisable() => following?.Dispose();
}

public sealed class VideoRewardImageSwitcher : VideoRewardSwitcher
{
    protected override void Show(Sprite sign)
    {
        var image = GetComponent<Image>()!;
        (image.PreserveAspect, image.Sprite) = (true, sign);
    }
}
