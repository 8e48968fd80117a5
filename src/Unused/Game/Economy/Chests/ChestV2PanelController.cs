using System.Collections;
using Harbinet.Economy;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>The older chest panel: several chests in a row, one card for each prize, and no recap.</summary>
public class ChestV2PanelController : PanelSceneController
{
    const float CardTime = 0.75f;

    public Transform chestSocket = null!;

    bool _isTapped;
    bool _redeemConcluded;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        StopAllRoutines();
        List<ChestV2Context> chests = context switch
        {
            ChestV2Context one => [one],
            ChestV2ContextList several => several.consecutiveChestDataList,
            _ => [],
        };
        _redeemConcluded = chests.Count == 0;
        if (_redeemConcluded)
            Close();
        else
            StartRoutine(OpenAll(chests));
    }

    public override BackButtonData GetBackCustomData() =>
        new(_redeemConcluded ? BackBehaviour.Default : BackBehaviour.Blocked, "HomePanel");

    public void OnChestPressed() => _isTapped = true;

    IEnumerator OpenAll(List<ChestV2Context> chests)
    {
        foreach (var chest in chests)
            yield return Open(chest, isLast: chest == chests[^1]);
        _redeemConcluded = true;
        chests[^1].NavigateOn(this);
    }

    IEnumerator Open(ChestV2Context chest, bool isLast)
    {
        var model = ChestBundleData.Model(chestSocket).GetComponent<ChestBundleData>()!;
        model.SetChestType(
            chest.ChestData?.type ?? ChestBundleData.ChestType.Store, ChestBundleData.AnimatorType.Redeem, chest.ChestData?.materialName);
        yield return new WaitForSeconds(AnimatedChest.EnterTime);

        foreach (var prize in chest.Prize?.Prizes ?? [])
            yield return ShowUntilTapped(model, prize);
        model.ChestCardFiller.SceneObject.SetActive(false);
        model.ChestAnimator.SetExit();
        yield return new WaitForSeconds(0.5);

        if (isLast)
            ServiceLocator.CgaController.Wait = false;
        chest.RedeemAction?.Invoke();
        yield return Tweens.To(static () => 1f, model.SetAlpha, 0f, 1).SetTarget(model);

        Destroy(model.SceneObject);
    }

    IEnumerator ShowUntilTapped(ChestBundleData model, Prize prize)
    {
        var card = model.ChestCardFiller;
        model.FillCardCustom(prize.Id, prize.Text, prize.Scale, prize.Sprite);
        model.ChestAnimator.SetClicked();
        card.SceneObject.SetActive(true);
        card.Transform.LocalScale = Vector3.Zero;
        yield return card.Transform.TweenScale(1, CardTime).SetEase(Ease.OutBack);

        // Taps while the card was still coming don't count.
        _isTapped = false;
        yield return new WaitUntil(() => _isTapped);
    }
}
