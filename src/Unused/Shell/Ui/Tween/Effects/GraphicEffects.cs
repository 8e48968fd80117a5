using System.Collections;

namespace Zivazo;

/// <summary>Colours every graphic on its object and below it.</summary>
public sealed class GraphicTint : Component
{
    const float Same = 1e-10f;

    Color _color = Color.White;
    Color _colorCache;
    Graphic[]? _graphics;

    /// <summary>Whether the colour is applied when the object appears.</summary>
    public bool AutoTint { get; set; }

    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            SetColor();
        }
    }

    Graphic[] graphics => _graphics ??= GetComponentsInChildren<Graphic>(includeInactive: true);

    public void SetColor()
    {
        foreach (var graphic in graphics)
            if (graphic.IsPresent())
                graphic.Color = _color;
        _colorCache = _color;
    }

    protected override void OnEnable()
    {
        if (AutoTint)
            SetColor();
    }

    protected override void OnAnimationApplied()
    {
        if ((Channels(_color) - Channels(_colorCache)).LengthSquared() >= Same)
            SetColor();
    }

    static Vector4 Channels(Color color) => new(color.R, color.G, color.B, color.A);
}

/// <summary>Lets the picture of a material run sideways while it is active, as <see cref="EffectMaterials.Panorama"/> does.</summary>
public sealed class ImageShifter : Component
{
    /// <summary>Widths of the picture in a second.</summary>
    public Vector2 _speed = new(0.1f, 0);

    public Material material = null!;

    bool _state;
    float _lastPos;

    public bool active { set => _state = value; }

    protected override void OnEnable() => Shift(0);

    protected override void OnUpdate()
    {
        if (_state)
            Shift(_speed.X * Time.DeltaTime);
    }

    void Shift(float way)
    {
        _lastPos += way;
        material.SetFloat(EffectMaterials.Shift, _lastPos);
    }
}

/// <summary>Marks a group of pictures; each of them runs by its own <see cref="ImageShifter"/>.</summary>
public sealed class ImagesShifter : Component;

/// <summary>A glint that flashes up and turns at random moments.</summary>
public sealed class ShineAnimation : Component
{
    static readonly AnimationCurve Scale = AnimationCurve.Smooth((0, 0), (0.5f, 1), (1, 0));

    public float duration = 1;
    public float delayMin;
    public float delayMax = 1;
    public Vector3 minScale;
    public Vector3 maxScale = Vector3.One;

    protected override void OnEnable() => StartRoutine(Shine());

    protected override void OnDisable() => StopAllRoutines();

    IEnumerator Shine()
    {
        while (true)
        {
            Transform.LocalScale = Vector3.Zero;
            Transform.EulerAngles = Vector3.Zero;
            yield return new WaitForSeconds(Chance.Between(delayMin, delayMax));
            for (var progress = 0f; progress < 1;)
            {
                progress += Time.DeltaTime / duration;
                Transform.EulerAngles = new Vector3(0, 0, 270 * Math.Clamp(progress, 0, 1));
                Transform.LocalScale = Vector3.Lerp(minScale, maxScale, Math.Clamp(Scale.Evaluate(progress), 0, 1));
                yield return null;
            }
        }
    }
}

/// <summary>Shows its pictures in turn, on the image of its object or else on its sprite renderer.</summary>
public sealed class Spinner : Component
{
    const float FRAME_DURATION = 0.13f;

    public Sprite[] sprites = [];

    Image? img;
    SpriteRenderer? sr;
    float cur;
    int currentImg;

    bool CanShow => sprites.Length > 0 && (img is not null || sr is not null);

    protected override void OnWakeUp()
    {
        img = GetComponent<Image>();
        sr = GetComponent<SpriteRenderer>();
    }

    protected override void OnEnable()
    {
        if (CanShow)
            Show(0);
    }

    protected override void OnUpdate()
    {
        if (!CanShow)
            return;
        if (cur < FRAME_DURATION)
            cur += Time.DeltaTime;
        else
            Show((currentImg + 1) % sprites.Length);
    }

    void Show(int index)
    {
        cur = 0;
        currentImg = index;
        if (img is not null)
            img.Sprite = sprites[index];
        else
            sr!.Sprite = sprites[index];
    }
}
