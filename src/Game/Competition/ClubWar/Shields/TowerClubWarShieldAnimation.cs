namespace Harbinet.ClubWarTower;

/// <summary>Lets bought shields drop onto a tower, and tells the tower when they are there.</summary>
public sealed class TowerClubWarShieldAnimation : Component
{
    const double DropSeconds = 0.35;

    Action<int, int>? onShieldsChanged;
    int previousShields, newShields;

    /// <param name="callback">Gets both numbers.</param>
    public void Init(Action<int, int> callback, int previous, int bought) =>
        (onShieldsChanged, previousShields, newShields) = (callback, previous, bought);

    public void ShowShields()
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = new Vector3(2.4f);
        Transform.TweenScale(1, DropSeconds).SetEase(Ease.InQuad).OnComplete(OnShieldsChanged);
    }

    public void OnShieldsChanged()
    {
        onShieldsChanged?.Invoke(previousShields, newShields);
        Transform.Pop(0.25f, 0.25f);
    }
}
