namespace Harbinet.Events;

/// <summary>An object that shows only in some states of the race.</summary>
/// <param name="preCondition">Asked in those states only.</param>
/// <param name="onActivation">Called at each update that leaves it shown.</param>
public sealed class ActivableObject(
    SceneObject target, Func<RaceState, bool> preCondition, Action<RaceState>? onActivation, params RaceState[] activeStates)
{
    readonly List<RaceState> _activeStatus = [.. activeStates];
    readonly SceneObject _target = target;
    readonly Action<RaceState>? _onActivation = onActivation;
    readonly Func<RaceState, bool> _preCondition = preCondition;
    readonly Vector3 _targetScale = target.Transform.LocalScale;
    readonly float _targetSqrMagnitude = target.Transform.LocalScale.LengthSquared();

    public void UpdateState(RaceState state)
    {
        var isActive = _activeStatus.Contains(state) && _preCondition(state);
        _target.SetActive(isActive);
        if (!isActive)
            return;
        // An exit that was cut short may have left it small.
        if (_target.Transform.LocalScale.LengthSquared() < _targetSqrMagnitude)
            _target.Transform.LocalScale = _targetScale;
        _onActivation?.Invoke(state);
    }
}
