using System.Text.RegularExpressions;

namespace Harbinet.Support.BugReport;

/// <summary>A part of the form that folds up.</summary>
public class FormAreaCollapse : Component
{
    public RectTransform rectTransform = null!;
    public float collapseAnimationTime = 0.2f;
    public float fieldOpenedSize = 500, fieldClosedSize = 100;

    /// <summary>The layout around the area.</summary>
    public RectTransform? contentRect;

    protected bool _collapsed;

    public virtual void Collapse()
    {
        _collapsed = !_collapsed;
        var layout = rectTransform.GetComponent<LayoutElement>()!;
        Tweens.Kill(rectTransform);
        Tweens.To(() => layout.PreferredHeight, height => layout.PreferredHeight = height,
            _collapsed ? fieldClosedSize : fieldOpenedSize, collapseAnimationTime).SetTarget(rectTransform);
    }
}

/// <summary>The field for a tag that isn't in the list yet.</summary>
public sealed class FeatureTagCollapse : FormAreaCollapse
{
    public const string Custom = "[CUSTOM]";

    public DropDown dropDown = null!;
    public InputField customTagInputField = null!;
    public SceneObject customTagArea = null!;

    public FeatureTagCollapse() => _collapsed = true;

    public InputField CustomTagInputField => customTagInputField;

    public override void Collapse()
    {
        if (!_collapsed)
            customTagArea.SetActive(false);
        base.Collapse();
        if (_collapsed)
            return;
        customTagArea.SetActive(true);
        customTagInputField.Select();
    }

    public void CheckIfShouldCollapse()
    {
        if (CheckIfShouldAddCustomTag() == _collapsed)
            Collapse();
    }

    public bool CheckIfShouldAddCustomTag() => dropDown.Text == Custom;
}

/// <summary>A field for a longer text, under its title.</summary>
public sealed class TextAreaCollapse : FormAreaCollapse
{
    public Image arrow = null!;
    public SceneObject textAreaFiled = null!;

    public override void Collapse()
    {
        arrow.Transform.LocalRotation = _collapsed ? 90 : -90;
        if (_collapsed)
            textAreaFiled.SetActive(true);
        base.Collapse();
        if (_collapsed)
            textAreaFiled.SetActive(false);
    }
}

/// <summary>Keeps a field's text in the form 14:37.</summary>
public sealed partial class TimeValidator : Component
{
    const float ToastSeconds = 5;

    public InputField hoursInputField = null!;

    [GeneratedRegex("^(?:[01][0-9]|2[0-3])(:[0-5][0-9])?$")]
    private static partial Regex Time { get; }

    public void ValidateTime()
    {
        if (Time.Match(hoursInputField.Text) is { Success: true } match)
        {
            if (!match.Groups[1].Success)
                hoursInputField.Text += ":00";
            return;
        }

        ToastSender.SendToast("Time input is wrongly formatted!\nRight format is HH:MM or HH", ToastSeconds);
        hoursInputField.Text = "00:00";
    }
}
