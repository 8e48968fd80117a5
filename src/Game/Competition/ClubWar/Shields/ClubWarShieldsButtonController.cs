using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The button that opens the shields' popup. It slides in from the edge, and beckons while there is something to buy.</summary>
public sealed class ClubWarShieldsButtonController : Component
{
    const double PulsePause = 4;

    public RectTransform buttonTransform = null!;
    public Transform shieldIcon = null!;
    public float showButtonDuration = 0.3f, hideButtonDuration = 0.2f, intensity = 0.2f, dura = 0.5f;

    public float showPosX;

    Tween? _tween;

    public IClubWarDataModel DataModel { get; set; } = null!;

    public void ShowButton(IClubWarDataModel dataModel)
    {
        DataModel = dataModel;
        Slide(showPosX, showButtonDuration, Ease.OutBack).OnComplete(() =>
        {
            StopPulse();
            if (dataModel.ShieldPurchasability == TowerClubWarShieldPurchasability.Enabled)
                _tween = new Sequence()
                    .Append(shieldIcon.TweenPunchScale(new Vector3(intensity), dura, vibrations: 2).SetEase(Ease.InQuad))
                    .AppendInterval(PulsePause)
                    .SetLoops(-1);
        });
    }

    public void HideButton(Action? hidden = null) =>
        Slide(WarLook.WayOut, hideButtonDuration, Ease.InCubic).OnComplete(() => hidden?.Invoke());

    public void NavigateToShieldsPopup()
    {
        if (DataModel.CanHideShieldButton)
            HideButton(Open);
        else
            Open();

        void Open() => ServiceLocator.NavigationSystem.EnqueueNavigation(
            TowerClubWarShieldSceneController.SceneName, new TowerClubWarShieldSceneContext { DataModel = DataModel });
    }

    protected override void OnDisable() => StopPulse();

    void StopPulse()
    {
        _tween?.Kill();
        _tween = null;
        shieldIcon.LocalScale = Vector3.One;
    }

    Tween Slide(float place, float seconds, Ease ease)
    {
        Tweens.Kill(buttonTransform);
        return buttonTransform.TweenAnchorPositionX(place, seconds).SetEase(ease);
    }
}
