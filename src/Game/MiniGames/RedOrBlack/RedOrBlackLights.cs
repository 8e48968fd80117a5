using System.Collections;

namespace Harbinet.MiniGames;

/// <summary>A life as a neon light. It flickers now and then.</summary>
public sealed class NeonHeartController : Component
{
    Image light = null!;

    public static Element Build() =>
        Icon("red-or-black/heart", 84).With<NeonHeartController>(static it => it.light = it.GetComponent<Image>()!);

    public void TurnOn() => light.Sprite = Sprites.Get("red-or-black/heart");

    public void TurnOff()
    {
        light.Sprite = Sprites.Get("red-or-black/heart-off");
        Transform.TweenPunchScale(new Vector3(0.2f, 0.2f, 0), 0.4, vibrations: 0, elasticity: 0);
    }

    protected override void OnEnable() => StartRoutine(Flick());

    IEnumerator Flick()
    {
        while (true)
        {
            yield return new WaitForSeconds(Chance.Shared.Next(3, 20));
            for (var blink = 0; blink < 2; blink++)
            {
                light.Color = Color.White.WithAlpha(0.55f);
                yield return new WaitForSeconds(0.06f);
                light.Color = Color.White;
                yield return new WaitForSeconds(0.08f);
            }
        }
    }
}

/// <summary>One floor of the house: its light goes on when its step is reached.</summary>
public sealed class PrizeWindow : Component
{
    public TextLabel prize = null!;
    Image window = null!;

    public static Element Build(int step) => Picture("red-or-black/window").Named($"step {step + 1}").With<PrizeWindow>(it =>
    {
        it.window = it.GetComponent<Image>()!;
        WhiteText("", 32).Fill(22, 10, 22, 4).Out<TextLabel>(label => it.prize = label)(it.Transform);
    });

    public bool IsLit
    {
        set
        {
            window.Sprite = Sprites.Get(value ? "red-or-black/window-lit" : "red-or-black/window");
            (prize.Color, prize.Shadow) = value ? (Theme.OnSun, default) : (Theme.Mist, new TextShadow(Theme.Night));
        }
    }

    /// <summary>Goes on, and blinks twice.</summary>
    public void Light()
    {
        Tweens.Kill(this);
        var show = new Sequence().AppendInterval(0.3).AppendCallback(() =>
        {
            FXController.Instance?.PlaySound(SoundId.showDeclaration);
            IsLit = true;
        });
        for (var blink = 0; blink < 4; blink++)
        {
            var isLit = blink % 2 == 1;
            show.AppendInterval(0.1).AppendCallback(() => IsLit = isLit);
        }

        show.SetTarget(this);
    }
}

/// <summary>A ring of sparks that opens and fades.</summary>
public sealed class Firework : Component
{
    /// <summary>When the sound bangs.</summary>
    static readonly double[] Bangs = [0.5, 1.35, 1.95];

    const int Sparks = 14;
    static readonly Color[] Colors =
        [Color.Hex("FFD966"), Color.Hex("FA8066"), Color.Hex("38C2B6"), Color.Hex("B07CF0"), Color.Hex("7BE0A6")];

    /// <summary>Lets so many rings open over the places, each at a bang.</summary>
    public static void Celebrate(Firework[] places, int rings)
    {
        FXController.Instance?.PlaySound(SoundId.fireworks);
        for (var ring = 0; ring < rings; ring++)
            places[ring % places.Length].Shoot(Bangs[ring * Bangs.Length / rings]);
    }

    void Shoot(double delay) => Tweens.Call(delay, () =>
    {
        var color = Colors[Chance.Shared.Next(Colors.Length)];
        for (var spark = 0; spark < Sparks; spark++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * spark / Sparks);
            var built = Picture("ui/spark", color).Size(40, 40).At(new Vector2(0.5f))(Transform);
            built.RectTransform!.TweenAnchorPosition(new Vector2(cos, sin) * 150, 0.9).SetEase(Ease.OutCubic);
            built.GetComponent<Image>()!.TweenFade(0, 0.9).SetEase(Ease.InCubic).OnComplete(() => Destroy(built));
        }
    }).SetTarget(this);
}
