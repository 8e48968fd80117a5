using Harbinet.Engine;
using Harbinet.Home;

namespace Zivazo;

/// <summary>The card of a table that costs the pass's stars. While the pass is closed it says so.</summary>
public sealed class MonthlyTableVisualHandler : ChooseTableButtonVisualHandler
{
    const float EntryShare = 1.7f;

    public FeatureBlocker? featureBlocker;

    public override void Setup(GameTable table)
    {
        featureBlocker ??= SceneObject.AddComponent<FeatureBlocker>(static it => it.featureId = "monthlyPass");
        // Two currencies need more room.
        betText.GetComponentInParent<LayoutElement>(includeInactive: true)!.FlexibleWidth = EntryShare;
        base.Setup(table);
    }

    public override void EvaluateState()
    {
        if (featureBlocker is not { IsFeatureEnabled: false } blocker)
        {
            base.EvaluateState();
            return;
        }

        blockedDescriptionText.Text = blocker.LockedMessageKey.GetLocalization();
        SetLocked();
    }
}

public sealed class MonthlyTableButtonController : ChooseTableButtonController
{
    public override void OnButtonClicked()
    {
        if (GetComponent<FeatureBlocker>() is { IsFeatureEnabled: false } blocker)
            blocker.ShowToast();
        else
            base.OnButtonClicked();
    }
}
