using System.Collections;

namespace Harbinet.Restaurant;

// The steps. Each begins when the player, a count-down or the server has done what the one before waits for.
public sealed partial class FoodPalaceTutorialPanelController
{
    IEnumerator Introduce()
    {
        if (FirstFloor is not { floorState: FloorState.Unlocked })
            ServiceLocator.NavigationSystem.EnqueueNavigation(FoodPalacePanelScene.SceneName, null);
        mainButton.SetActive(false);
        foreach (var wall in upperFloors)
            wall.Sprite = Palace.GetWallBackground();
        Show(false, chefChoice, redeem, timer, underConstruction, recipeReady, floorAnimator);
        Show(true, background);
        buyFloorPanel.SetActive(true);
        background.SetData(new FloorPartData(new Floor()) { floorState = FloorState.Locked }, null, shouldAnimate: true);
        floorTitle.Text = FloorSale.TitleOf(0, "fp_floor_brasserie");

        genericChef = Palace.GetFloorChef(0).Build(chefStart);
        genericChef.Transform.LocalScale = new Vector3(BasementCell.Scale, BasementCell.Scale, 1);
        genericChef.PlayAlongPath(null, new StartWaypoint(chefStart));
        buildFloorButton.Interactable = false;
        overlay.SceneObject.SetActive(false);
        focusMask.SceneObject.SetActive(false);
        focusFlash.SceneObject.SetActive(false);
        hand.SetActive(false);
        MarkDot(0);
        dialog.SceneObject.SetActive(false);

        yield return new WaitForSeconds(1);
        overlay.SceneObject.SetActive(true);
        Darken(from: 0, alphaOverlay);
        yield return new WaitForSeconds(1);
        dialogLabel.Text = "food_palace_tutorial_dialog_0".GetLocalization();
        (portraitPlace, landscapePlace) = (dialog0Transform, dialog0Transform);
        PutDialog(isPortrait: true);
        dialog.SceneObject.SetActive(true);
        var speaker = Palace.GetGenericChef().Build(dialogChefSocket);
        speaker.Transform.LocalScale = new Vector3(SpeakerScale, SpeakerScale, 1);
        speaker.PlayAlongPath(null, new StartWaypoint(dialogChefSocket));
        (dialogText.Alpha, dialog.Alpha) = (1, 0);
        dialog.TweenFade(1, 1);
        yield return new WaitForSeconds(1);
        mainButton.SetActive(true);
    }

    IEnumerator Explain(int page)
    {
        mainButton.SetActive(false);
        MarkDot(page);
        SetDialogText($"food_palace_tutorial_dialog_{page}");
        yield return new WaitForSeconds(1);
        mainButton.SetActive(true);
    }

    IEnumerator OfferFloor()
    {
        mainButton.SetActive(false);
        foreach (var dot in dots)
            dot.SceneObject.SetActive(false);
        SetDialogText("food_palace_tutorial_dialog_3", dialog1Transform, dialog1Transform);
        Focus(buildFloorButton, () => buildFloorButton.Interactable = true);
        yield break;
    }

    IEnumerator Build()
    {
        // A second press must not count as the next step.
        buildFloorButton.Interactable = false;
        Unfocus();
        Darken(overlay.Alpha, 0);
        var isBought = false;
        var purchase = Palace.BuyFloor(0, () => isBought = true, executePurchase: true);
        yield return purchase;
        if (purchase.Exception is { } error)
            ExceptionHandler.HandleException(error);
        if (!isBought)
        {
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
            Darken(overlay.Alpha, alphaOverlay);
            ProceedToStep(3);
            yield break;
        }

        SetDialogText("food_palace_tutorial_dialog_4", dialog2Transform, dialog1Transform);
        buyFloorPanel.SetActive(false);
        var floor = FirstFloorData();
        // The masons may be quicker than the answer.
        FloorPart[] parts =
            floor.floorState == FloorState.UnderConstruction ? [background, timer, underConstruction] : [background, underConstruction];
        Show(true, parts);
        foreach (var part in parts)
            part.SetData(floor, null, shouldAnimate: true);
        if (CountDown.IsExecuting)
            CountDown.OnEndTimer.AddListener(ProceedToNextStep);
        else
            ProceedToNextStep();
    }

    IEnumerator OfferOpening()
    {
        CountDown.OnEndTimer.RemoveAllListeners();
        Show(false, timer);
        activateButton.Interactable = false;
        activateButton.OnClick.AddListener(ProceedToNextStep);
        background.SetData(FirstFloorData(), null, shouldAnimate: true);
        underConstruction.Refresh();
        Darken(overlay.Alpha, alphaOverlay).OnComplete(() => Focus(activateButton, () => activateButton.Interactable = true));
        SetDialogText("food_palace_tutorial_dialog_5", dialog1Transform, dialog1Transform);
        yield break;
    }

    IEnumerator Open()
    {
        hand.SetActive(false);
        activateButton.OnClick.RemoveListener(ProceedToNextStep);
        activateButton.Interactable = false;
        yield return new WaitUntil(() => !underConstruction.IsOpening);
        if (FirstFloor is not { floorState: FloorState.Active })
        {
            ProceedToStep(5);
            yield break;
        }

        Darken(overlay.Alpha, 0);
        Unfocus();
        Show(false, underConstruction);
        chefChooseButton.Interactable = startRecipeButton.Interactable = false;
        chefChooseButton.OnClick.RemoveAllListeners();
        chefChooseButton.OnClick.AddListener(ProceedToNextStep);
        var floor = FirstFloorData();
        floor.hasChef = false;
        background.SetData(floor, null, shouldAnimate: true);
        background.MessageReceived(new FloorBackground.FloorUnlockedMessage());
        yield return new WaitForSeconds(3.5);

        Show(true, recipeReady);
        recipeReady.SetData(floor, null, shouldAnimate: true);
        Darken(overlay.Alpha, 1).OnComplete(() => Focus(chefChooseButton, () => chefChooseButton.Interactable = true));
        SetDialogText("food_palace_tutorial_dialog_6");
        yield return new WaitForSeconds(0.5);
        hold?.Release();
    }

    IEnumerator OfferCook()
    {
        chefChooseButton.OnClick.RemoveListener(ProceedToNextStep);
        Show(true, chefChoice);
        chefChoice.Alpha = 0;
        chefChoice.TweenFade(1, 1);
        moveChefButton.Interactable = chefPictureButton.Interactable = false;
        chefCheck.SetActive(false);
        // The one who will stand at this stove, and not just anybody.
        chefPicture.SetChef(FirstFloor!.id, isBusy: true);
        chefPictureButton.OnClick.AddListener(Choose);
        SetDialogText("food_palace_tutorial_dialog_7", dialog1Transform, dialog1Transform);
        Focus(chefPictureButton, () => chefPictureButton.Interactable = true);
        yield break;

        void Choose()
        {
            Log.Info("[Tutorial] Chef Clicked");
            chefPictureButton.OnClick.RemoveListener(Choose);
            chefCheck.SetActive(true);
            chefStatusLabel.SetActive(false);
            ProceedToNextStep();
        }
    }

    IEnumerator ChooseCook()
    {
        hand.SetActive(false);
        chefPictureButton.Interactable = false;
        yield return new WaitForSeconds(1);
        SetDialogText("food_palace_tutorial_dialog_8", dialog0Transform, dialog3Transform);
        Focus(moveChefButton, () =>
        {
            moveChefButton.OnClick.AddListener(ProceedToNextStep);
            moveChefButton.Interactable = true;
        });
    }

    IEnumerator CookArrives()
    {
        Unfocus();
        moveChefButton.OnClick.RemoveListener(ProceedToNextStep);
        moveChefButton.Interactable = false;
        // Whatever fails from here on, the tower can make good.
        Palace.AddCook(FirstFloor!.id, withoutFloor: true, null, _ => GoToTower(), null).Forget();
        Destroy(genericChef.OrNull()?.SceneObject);
        dialog.TweenFade(0, 1);
        Show(false, recipeReady);
        chefChoice.TweenFade(0, 1).OnComplete(() => Show(false, chefChoice));
        Darken(overlay.Alpha, 0).OnComplete(() => overlay.SceneObject.SetActive(false));
        yield return new WaitForSeconds(1);

        var floor = FirstFloorData();
        basement.DoNewChefAnimation(() =>
        {
            // The lift brings the cook into the figure's own part, which is shown here by hand.
            Show(true, floorAnimator);
            floorAnimator.SetData(floor, null, shouldAnimate: true);
            background.MessageReceived(new FloorBackground.ChefMovedToHere());
            floorAnimator.MessageReceived(new FloorAnimator.ChefEnterFloorMessage(background.chefStartPosition));
        });
        recipeReady.SetData(floor, null, shouldAnimate: true);
        yield return new WaitForSeconds(11);
        foreach (var wait in Await(static () => FirstFloor is { hasChef: true }))
            yield return wait;
        recipeReady.SetData(FirstFloorData(), null, shouldAnimate: false);
        startRecipeButton.OnClick.Invoke();
        foreach (var wait in Await(static () => FirstFloor is { recepyState: RecepyState.InProduction }))
            yield return wait;

        overlay.SceneObject.SetActive(true);
        focusMask.SceneObject.SetActive(false);
        Darken(0, alphaOverlay).OnComplete(() => FocusTo(preparationSpot, focusScale: startPreparationScale));
        SetDialogText("food_palace_tutorial_dialog_9", dialog1Transform, dialog1Transform);
        var cooking = FirstFloorData();
        cooking.currentRecipe!.completionDate = ServiceLocator.NowProvider.UtcNow.AddSeconds(cooking.currentRecipe.duration);
        Show(true, timer, floorAnimator);
        floorAnimator.SetData(cooking, null, shouldAnimate: true);
        timer.SetData(cooking, null, shouldAnimate: true);
        CountDown.OnEndTimer.RemoveAllListeners();
        CountDown.OnEndTimer.AddListener(ProceedToNextStep);
    }

    IEnumerator OfferDish()
    {
        hand.SetActive(false);
        Show(false, floorAnimator, timer);
        Show(true, redeem);
        redeem.SetData(FirstFloorData(), null, shouldAnimate: true);
        SetDialogText("food_palace_tutorial_dialog_10");
        redeem.OnRedeemCompleted.AddListener(ProceedToNextStep);
        Focus(redeemButton, null);
        yield break;
    }

    IEnumerator End()
    {
        redeemButton.OnClick.RemoveAllListeners();
        redeemButton.Interactable = false;
        yield return new WaitForSeconds(1);
        GoToTower();
    }

    static FloorPartData FirstFloorData() => new(FirstFloor!);

    static void GoToTower() => ServiceLocator.NavigationSystem.NavigateImmediate(FoodPalacePanelScene.SceneName);

    static void Show(bool isShown, params ReadOnlySpan<Component> parts)
    {
        foreach (var part in parts)
            part.SceneObject.SetActive(isShown);
    }

    /// <summary>Ends in the tower when the server has nothing to say.</summary>
    static IEnumerable<object?> Await(Func<bool> condition)
    {
        var end = Time.Now + Patience;
        while (!condition())
        {
            if (Time.Now > end)
            {
                GoToTower();
                yield return new WaitUntil(static () => false);
            }

            yield return null;
        }
    }

    void Focus(Button button, Action? then) => FocusTo(button.RectTransform, button.RectTransform, then);

    void Unfocus()
    {
        hand.SetActive(false);
        focusMask.SceneObject.SetActive(false);
    }

    Tween Darken(float from, float to)
    {
        Tweens.Kill(overlay);
        overlay.Alpha = from;
        return overlay.TweenFade(to, 1);
    }

    void MarkDot(int page)
    {
        foreach (var (index, dot) in dots.Index())
            (dot.Sprite, dot.Color) = index == page ? (Sprites.Get("ui/dot-active"), dotActive) : (Sprites.Get("ui/dot"), dotNotActive);
    }
}
