using Harbinet.Home;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

public sealed class FilterScrollEventArgs(IReadOnlyList<GameMode> activeRules) : EventArgs
{
    public IReadOnlyList<GameMode> ActiveRules => activeRules;
}

/// <summary>A key that flips between the two games, for lists that show one of them. It rests for a moment after each flip.</summary>
public sealed class FilterChecksController : Component
{
    public float beginningInputMinTime = 1.7f;

    double newInputMinTime;
    double lastClickTime;

    public event EventHandler<FilterScrollEventArgs>? FiltersChanged;

    public static bool zivazoValue
    {
        get => SettingsController.ZivazoGameMode.Value;
        set => SettingsController.ZivazoGameMode.Value = value;
    }

    public static Element Build() => TealButton("", icon: "glyphs/refresh", size: 32).Named("mode-filter")
        .With<FilterChecksController>(static it => it.GetComponent<Button>()!.OnClick.AddListener(() => it.Switch(0.4f)));

    /// <summary>Shows and announces the stored mode.</summary>
    public void Init()
    {
        (lastClickTime, newInputMinTime) = (Time.Now, beginningInputMinTime);
        UpdateFilters();
    }

    public void Switch(float nextWait)
    {
        if (Time.Now - lastClickTime < newInputMinTime)
            return;
        (lastClickTime, newInputMinTime, zivazoValue) = (Time.Now, nextWait, !zivazoValue);
        UpdateFilters();
    }

    public void UpdateFilters()
    {
        GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = SettingsController.Mode.ToString();
        FiltersChanged?.Invoke(this, new([SettingsController.Mode]));
    }

    protected override void OnEnable() => Init();
}
