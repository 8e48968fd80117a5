namespace Zivazo;

/// <summary>Plays the particles on its object while the screen around them is fully seen, and sorts them with their canvas.</summary>
public class ParticleSystemUiHandler : Component
{
    /// <summary>Particles can't fade with a screen: below this alpha they go.</summary>
    const float Visible = 0.9f;

    /// <summary>0 keeps the particles' own order.</summary>
    public int overrideSortingOrder;

    ParticleSystem? _ps;

    ParticleSystem? Particles => _ps.OrNull() ?? (_ps = GetComponent<ParticleSystem>());

    /// <summary>Takes the sorting layer of the canvas on the same object.</summary>
    public void SetLayer()
    {
        if (GetComponent<Canvas>() is not { } canvas || Particles is not { } particles)
            return;
        particles.SortingLayerName = canvas.SortingLayerName;
        if (overrideSortingOrder != 0)
            particles.SortingOrder = overrideSortingOrder;
    }

    protected override void OnEnable()
    {
        SetLayer();
        UpdateVisibility();
    }

    protected override void OnCanvasGroupChanged() => UpdateVisibility();

    protected override void OnParentChanged()
    {
        UpdateVisibility();
        SetLayer();
    }

    void UpdateVisibility()
    {
        if (Particles is not { } particles)
            return;
        var alpha = CanvasGroups.AlphaAbove(Transform);
        if (alpha > Visible && !particles.IsPlaying)
            particles.Play();
        else if (alpha < Visible && !particles.IsStopped)
            particles.Stop(clear: true);
    }
}

/// <summary>Sorts the particles on its object with the nearest canvas.</summary>
public class ParticleLayerToCanvasAligner : Component
{
    Renderer? _psr;

    public void SetLayer()
    {
        _psr = _psr.OrNull() ?? GetComponent<ParticleSystem>();
        if (_psr is not null && GetComponentInParent<Canvas>(includeInactive: true) is { } canvas)
            _psr.SortingLayerName = canvas.SortingLayerName;
    }

    protected override void OnEnable() => SetLayer();

    protected override void OnParentChanged() => SetLayer();
}
