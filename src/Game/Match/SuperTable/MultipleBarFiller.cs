namespace Zivazo;

/// <summary>A bar of several divisions, each as long as its amount, with a divider at the end of each.</summary>
public class MultipleBarFiller<T> : Component where T : Component
{
    public Element DividerTemplate { get; set; } = null!;

    /// <summary>The room that each divider adds to the bar.</summary>
    public float TemplateWidth { get; set; }

    public float LengthMultiplier { get; set; } = 1;

    /// <summary>Taken off the way that the fill goes in each division.</summary>
    public float ReducedSpaceOffset { get; set; }

    public float[] DivisionsAmount { get; set; } = [];

    public List<T> Templates { get; } = [];

    public BarFillerV2 MySlider => field ??= GetComponentInChildren<BarFillerV2>()!;

    /// <summary>The division that is being filled.</summary>
    public int CurrentBar
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Math.Max(0, DivisionsAmount.Length - 1));
            SetFillAmount();
        }
    }

    /// <summary>How far that division is filled, from 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = value;
            SetFillAmount();
        }
    }

    public void GenerateBar()
    {
        Templates.ForEach(divider => Destroy(divider.SceneObject));
        Templates.Clear();
        var width = LengthOf(DivisionsAmount.Length);
        RectTransform.SizeDelta = RectTransform.SizeDelta with { X = width };
        for (var i = 1; i <= DivisionsAmount.Length; i++)
            Templates.Add(DividerTemplate.At(new Vector2(0.5f), LengthOf(i) - width / 2)(Transform).GetComponent<T>()!);
    }

    float LengthOf(int divisions) => DivisionsAmount.Take(divisions).Sum() * LengthMultiplier + TemplateWidth * divisions;

    void SetFillAmount()
    {
        if (DivisionsAmount.Length == 0)
            return;
        var within = (LengthMultiplier * DivisionsAmount[CurrentBar] - ReducedSpaceOffset) * Value + ReducedSpaceOffset / 2;
        MySlider.UpdateGraphic(LengthOf(CurrentBar) + TemplateWidth / 2 + within, LengthOf(DivisionsAmount.Length));
    }
}

/// <summary>The ladder of the super table.</summary>
public sealed class SuperTableMultipleBar : MultipleBarFiller<SuperTableCheckPoint>
{
    /// <summary>The fill goes from the edge of one step's circle to that of the next.</summary>
    const float CircleWidth = 70;

    public static Element Build() =>
        Area(ProgressBar(0, onDark: true).Fill()).Size(0, 36).Named("ladder").With<SuperTableMultipleBar>(static bar =>
        {
            (bar.DividerTemplate, bar.TemplateWidth) = (SuperTableCheckPoint.Build(), SuperTableCheckPoint.Width);
            (bar.LengthMultiplier, bar.ReducedSpaceOffset) = (38, CircleWidth - SuperTableCheckPoint.Width);
        });
}
