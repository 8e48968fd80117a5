using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Sends out small pictures that fly, turn and fade. Lengths are the object's local units.</summary>
public sealed class ParticleSystem : Renderer
{
    static readonly List<ParticleSystem> Moving = [];

    Particle[] particles = [];
    int count;
    float time;
    float owed;
    ParticleTrailLines? lines;

    static ParticleSystem()
    {
        World.Motion += Advance;
        World.Emptied += Moving.Clear;
    }

    public Sprite? Sprite { get; set; }

    /// <summary>Seconds of one round of sending.</summary>
    public float Duration { get; set; } = 5;

    public bool Loop { get; set; }

    public bool PlayWhenEnabled { get; set; } = true;

    public int MaxParticles { get; set; } = 1000;

    public float RateOverTime { get; set; }

    public List<ParticleBurst> Bursts { get; private set; } = [];

    /// <summary>Particles begin anywhere within this distance of the middle.</summary>
    public float Radius { get; set; }

    /// <summary>Particles begin anywhere on its picture instead.</summary>
    public SpriteRenderer? ShapeRenderer { get; set; }

    /// <summary>Degrees; 0 flies to the right, 90 up.</summary>
    public Spread Direction { get; set; } = (0, 360);

    public Spread Speed { get; set; } = 100;

    public Spread Lifetime { get; set; } = 1;

    /// <summary>Height of the picture.</summary>
    public Spread Size { get; set; } = 20;

    public Spread Rotation { get; set; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; set; }

    public Color StartColor { get; set; } = Color.White;

    /// <summary>Units a second, each second: (0, -900) falls like paper coins.</summary>
    public Vector2 Gravity { get; set; }

    public Gradient ColorOverLifetime { get; set; } = Gradient.White;

    public AnimationCurve? SizeOverLifetime { get; set; }

    /// <summary>The largest picture, as a share of the screen's height.</summary>
    public float MaxParticleSize { get; set; } = 0.5f;

    public ParticleTrails Trails { get; } = new();

    /// <summary>Sending, or with particles still in flight.</summary>
    public bool IsPlaying => IsEmitting || count > 0;

    public bool IsEmitting { get; private set; }

    public bool IsStopped => !IsPlaying;

    public int ParticleCount => count;

    public override Rect LocalBounds
    {
        get
        {
            if (count == 0)
                return default;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (ref readonly var particle in particles.AsSpan(0, count))
            {
                var place = new Vector2(particle.Position.X, particle.Position.Y);
                min = Vector2.Min(min, place - new Vector2(particle.Size));
                max = Vector2.Max(max, place + new Vector2(particle.Size));
            }

            return Rect.FromMinMax(min, max);
        }
    }

    public void Play()
    {
        if (!IsActiveAndEnabled)
            return;
        IsEmitting = true;
        time = owed = 0;
        SendBursts(-1, 0);
        World.NeedsDrawing();
    }

    /// <summary>Sends no more; what flies goes on unless it is cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsEmitting = false;
        if (clear)
            Clear();
    }

    public void Clear()
    {
        count = 0;
        lines?.Clear();
        World.NeedsDrawing();
    }

    public void Emit(int number)
    {
        for (var i = 0; i < number; i++)
        {
            if (ShapeRenderer is { Enabled: true } shape && shape.IsPresent())
            {
                Emit(PlaceOn(shape));
                continue;
            }

            var (sin, cos) = MathF.SinCos(Chance.Shared.NextSingle() * MathF.Tau);
            var away = Radius * MathF.Sqrt(Chance.Shared.NextSingle());
            Emit(new Vector3(cos * away, sin * away, 0));
        }
    }

    /// <summary>Any point of the picture, in the system's own units.</summary>
    Vector3 PlaceOn(SpriteRenderer shape)
    {
        var bounds = shape.LocalBounds;
        var point = bounds.Min + bounds.Size * new Vector2(Chance.Shared.NextSingle(), Chance.Shared.NextSingle());
        return new Vector3(Transform.InverseTransformPoint(shape.Transform.TransformPoint(point)), 0);
    }

    /// <summary>One particle that begins at a place of its own.</summary>
    public void Emit(Vector3 position)
    {
        if (count >= MaxParticles)
            return;
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Min(MaxParticles, Math.Max(16, count * 2)));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Direction.Pick()));
        particles[count++] = new Particle
        {
            Position = position,
            Velocity = new Vector3(cos, sin, 0) * Speed.Pick(),
            Size = Size.Pick(),
            Rotation = Rotation.Pick(),
            Spin = Spin.Pick(),
            StartColor = StartColor,
            Lifetime = Math.Max(0.001f, Lifetime.Pick()),
        };
        World.NeedsDrawing();
    }

    /// <summary>Copies the living particles out.</summary>
    /// <returns>How many there are.</returns>
    public int GetParticles(Span<Particle> into)
    {
        var taken = Math.Min(count, into.Length);
        particles.AsSpan(0, taken).CopyTo(into);
        return taken;
    }

    public void SetParticles(ReadOnlySpan<Particle> from)
    {
        if (particles.Length < from.Length)
            Array.Resize(ref particles, from.Length);
        from.CopyTo(particles);
        count = from.Length;
        World.NeedsDrawing();
    }

    protected override void OnEnable()
    {
        Moving.Add(this);
        if (PlayWhenEnabled)
            Play();
    }

    protected override void OnDisable()
    {
        Moving.Remove(this);
        Stop(clear: true);
    }

    protected internal override void Draw(DrawContext context)
    {
        if (lines is not null && Trails.Enabled)
            lines.Draw(context, Trails);
        if (!Sprite.IsPresent())
            return;
        var height = Sprite.Bounds.Height;
        // One local unit in screen pixels, to hold the pictures below their largest size.
        var unit = new Vector2(context.LocalToPixels.M21, context.LocalToPixels.M22).Length();
        var largest = unit > 0 ? MaxParticleSize * Screen.Height / unit : float.MaxValue;
        foreach (ref readonly var particle in particles.AsSpan(0, count))
        {
            var share = particle.Age / particle.Lifetime;
            var size = Math.Min(largest, particle.Size * (SizeOverLifetime?.Evaluate(share) ?? 1));
            context.DrawSprite(Sprite, new Vector2(particle.Position.X, particle.Position.Y), new Vector2(size / height),
                particle.Rotation, particle.StartColor * ColorOverLifetime.Evaluate(share));
        }
    }

    static void Advance()
    {
        for (var i = Moving.Count - 1; i >= 0; i--)
            if (Moving[i].IsPlaying)
                Moving[i].Move(Time.DeltaTime);
    }

    void Move(float seconds)
    {
        var gravity = new Vector3(Gravity, 0);
        for (var i = count - 1; i >= 0; i--)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                // Keeps the order, so that a particle's index means the same one as long as none before it has died.
                particles.AsSpan(i + 1, count - i - 1).CopyTo(particles.AsSpan(i));
                count--;
                lines?.Forget(i);
                continue;
            }

            particle.Velocity += gravity * seconds;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
        }

        if (IsEmitting)
            Send(seconds);
        if (Trails.Enabled)
            (lines ??= new ParticleTrailLines()).Follow(particles.AsSpan(0, count), seconds, Trails);
        World.NeedsDrawing();
    }

    void Send(float seconds)
    {
        var before = time;
        time += seconds;
        owed += RateOverTime * seconds;
        Emit((int)owed);
        owed -= (int)owed;
        SendBursts(before, Math.Min(time, Duration));
        if (time < Duration)
            return;
        if (Loop && Duration > 0)
        {
            time %= Duration;
            SendBursts(-1, time);
        }
        else
        {
            IsEmitting = false;
        }
    }

    void SendBursts(float after, float until)
    {
        foreach (var burst in Bursts)
            if (burst.Time > after && burst.Time <= until)
                Emit(burst.Count);
    }
}
