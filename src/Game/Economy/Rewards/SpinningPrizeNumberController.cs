namespace Harbinet.Economy;

/// <summary>An amount on drums, which spin and then stop one after the other.</summary>
public sealed class SpinningPrizeNumberController : Component
{
    const float StepTime = 0.07f;
    static readonly Vector2 DrumSize = new(84, 116);

    /// <summary>In the order in which they stop.</summary>
    public List<SpinningNumber> numbers = [];

    long target;

    /// <summary>A row of drums, of which the highest stops first.</summary>
    /// <param name="ink">For digits on paper that is there already; without it, the drums are dark ones of their own.</param>
    public static Element Drums(int digits, Color? ink = null) => parent =>
    {
        var row = Row(8)(parent).AddComponent<SpinningPrizeNumberController>();
        foreach (var power in Enumerable.Range(0, digits).Reverse())
        {
            var drum = (ink is null ? Picture("ui/well-dark") : Area()).Layout(DrumSize.X, DrumSize.Y)
                .Containing(Window(Area(Digit(1), Digit(0), Digit(-1)).Named("Strip")))(row.Transform);
            row.numbers.Add(new SpinningNumber(
                drum.Find("Strip")!.RectTransform!, drum.GetComponentsInChildren<TextLabel>(includeInactive: true), power));
            SetTexts(row.numbers[^1]);
        }

        return row.SceneObject;

        Element Digit(int row) => (ink is { } dark ? Text("", 84, dark, FontWeight.ExtraBold) : WhiteText("", 72, color: Theme.Sun))
            .Fill(0, row * DrumSize.Y, 0, -row * DrumSize.Y);
    };

    /// <summary>The digit of a decimal place; 0 is the units.</summary>
    public static int GetPlace(long val, int digit) => digit == 0 ? (int)(val % 10) : GetPlace(val / 10, digit - 1);

    /// <param name="spinTime">Seconds for which all drums spin.</param>
    /// <param name="delayTime">Seconds from one drum's stop to the next.</param>
    public void SpinAnimationToNumber(long n, float spinTime, float delayTime)
    {
        target = n;
        foreach (var (index, drum) in numbers.Index())
        {
            Tweens.Kill(drum.Strip);
            drum.Counter = Chance.Shared.Next(10);
            Step(drum, stopAt: Time.Now + spinTime + delayTime * (index + 1));
        }
    }

    static void SetTexts(SpinningNumber drum)
    {
        foreach (var (i, unit) in drum.Units.Index())
            unit.Text = $"{(drum.Counter + i + 9) % 10}";
    }

    void Step(SpinningNumber drum, double stopAt)
    {
        var stops = Time.Now >= stopAt;
        drum.Counter = stops ? GetPlace(target, drum.Power) : (drum.Counter + 1) % 10;
        SetTexts(drum);
        drum.Strip.AnchoredPosition = new Vector2(0, -DrumSize.Y);
        var roll = drum.Strip.TweenAnchorPositionY(0, stops ? 4 * StepTime : StepTime).SetEase(stops ? Ease.OutBack : Ease.Linear);
        roll.OnComplete(stops ? static () => FXController.Instance?.PlaySoundSparingly(SoundId.RouletteTick) : () => Step(drum, stopAt));
    }

    /// <param name="Units">The digit before, the one shown, and the one after.</param>
    public sealed record SpinningNumber(RectTransform Strip, TextLabel[] Units, int Power)
    {
        public int Counter { get; set; }
    }
}
