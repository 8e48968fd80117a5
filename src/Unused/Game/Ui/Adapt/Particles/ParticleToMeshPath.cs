namespace Zivazo;

/// <summary>Leads the particles on its object round a closed path, each at its own pace, such as lights along a frame.</summary>
public sealed class ParticleToMeshPath : Component
{
    /// <summary>The points of the path; close together they make smooth corners.</summary>
    public Vector3[] vertex = [];

    /// <summary>For each particle, rounds in a second.</summary>
    public float[] speeds = [];

    /// <summary>For each particle, whether it follows the points in their order.</summary>
    public bool[] clockWise = [];

    /// <summary>For each particle, the share of the round at which it begins.</summary>
    public float[] startFrom = [];

    int _maxParticles;
    float _step;
    Vector3[] _reversedVertex = [];
    Particle[] _mParticles = [];
    ParticleSystem? _mSystem;
    CanvasGroup? _canvasGroup;

    /// <summary>The place after a number of rounds; only their fraction counts.</summary>
    public Vector3 MultiLerp(Vector3[] path, float t)
    {
        if (path.Length == 0)
            return Vector3.Zero;
        var fraction = t % 1;
        var segment = (int)MathF.Floor(fraction / _step);
        return Vector3.Lerp(path[segment % path.Length], path[(segment + 1) % path.Length], Math.Clamp(fraction, 0, 1));
    }

    /// <summary>Fades the trails; the particles themselves stay.</summary>
    public void SetAlpha(float alpha)
    {
        if (_mSystem.OrNull()?.Trails is { } trails)
            trails.ColorOverLifetime = trails.ColorOverLifetime with { Alphas = [new AlphaKey(0, alpha), new AlphaKey(1, alpha)] };
    }

    protected override void OnWakeUp()
    {
        _mSystem = GetComponent<ParticleSystem>() ?? throw new InvalidOperationException($"'{Name}' has no particles to lead.");
        _canvasGroup = GetComponentInParent<CanvasGroup>(includeInactive: true);
        _reversedVertex = [.. vertex.AsEnumerable().Reverse()];
        // Each particle needs its own pace, direction and start.
        _maxParticles = Math.Min(_mSystem.MaxParticles, Math.Min(speeds.Length, Math.Min(clockWise.Length, startFrom.Length)));
        _mParticles = new Particle[_maxParticles];
        _step = 1f / Math.Max(1, vertex.Length);
    }

    protected override void OnEnable()
    {
        if (_mSystem is null)
            return;
        // Those that still fly from the last time are led on.
        for (var i = _mSystem.ParticleCount; i < _maxParticles; i++)
            _mSystem.Emit(PlaceOf(i));
    }

    protected override void OnLateUpdate()
    {
        if (_mSystem is null)
            return;
        var living = _mSystem.GetParticles(_mParticles);
        for (var i = 0; i < living; i++)
            _mParticles[i].Position = PlaceOf(i);
        _mSystem.SetParticles(_mParticles.AsSpan(0, living));
    }

    protected override void OnCanvasGroupChanged() => SetAlpha(_canvasGroup.OrNull()?.Alpha ?? 1);

    Vector3 PlaceOf(int particle) =>
        MultiLerp(clockWise[particle] ? vertex : _reversedVertex, (float)(Time.Now * speeds[particle] % 1) + startFrom[particle]);
}
