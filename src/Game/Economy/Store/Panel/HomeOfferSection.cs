using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Zivazo.StoreV2;

namespace Harbinet.Store.StoreV3;

/// <summary>The carousel at the top of the store. It shows one offer at a time, and a tap on it buys that one.</summary>
public sealed class HomeOfferSection : Component
{
    const string OfferKey = "offer";
    const float SmallScale = 0.1f;

    public TextLabel currentElement = null!;
    public StoreOfferCirclesHandler circleHandler = null!;
    public RectTransform container = null!;
    public Button leftBtn = null!;
    public Button rightBtn = null!;

    /// <summary>Holds what only several offers need.</summary>
    public SceneObject header = null!;

    public float animationTime = 0.25f;
    public AnimationCurve scaleDownCurve = AnimationCurve.Of(Ease.InCubic);
    public AnimationCurve scaleUpCurve = AnimationCurve.Of(Ease.OutBack);
    public SceneSlideDirectionInputReceiver scrollInputReceiver = null!;

    readonly List<(SceneObject Instance, OfferButton Button)> _offerData = [];
    int _index = -1;
    bool isMoving;

    public IntEvent OfferIndexChange { get; } = new();

    public async Task SetOfferContainers(IEnumerable<ContainerInstance> containers, Action? animationCompleted)
    {
        container.Clear();
        _offerData.Clear();
        var offers = containers.ToArray();
        var templates = await Task.WhenAll(offers.Select(offer =>
            Services.Get<IAssetLoader>().LoadAssetAsync<SceneTemplate>(offer.GetProperties<DefaultOfferData>()!.PopupAssetId).Settled()));
        if (IsDestroyed)
            return;
        foreach (var (offer, template) in offers.Zip(templates))
            if (template?.Build(container) is { } instance)
                Add(offer, instance);
        SceneObject.SetActive(_offerData.Count > 0);
        if (_offerData.Count == 0)
            return;

        header.SetActive(_offerData.Count > 1);
        circleHandler.OnDataReceived(_offerData.Count);
        Select(0);
        AnimateEnter(_offerData[0].Instance, animationCompleted);
    }

    public void SetNextOffer() => SetOffer(forward: true);

    public void SetPreviousOffer() => SetOffer(forward: false);

    public void SetScrollOnClickEvent(OfferButton button)
    {
        scrollInputReceiver.onClick.RemoveAllListeners();
        scrollInputReceiver.onClick.AddListener(button.Purchase);
    }

    void Add(ContainerInstance offer, SceneObject instance)
    {
        if (OfferButton.Paired(instance, offer).FirstOrDefault() is ({ } button, var purchasable))
        {
            instance.GetComponent<OfferContainer>()?.Fill(offer).Forget();
            button.SetContainerData(offer, purchasable, FromPositionType.Store);
            _offerData.Add((instance, button));
        }

        instance.SetActive(false);
    }

    void SetOffer(bool forward)
    {
        if (_offerData.Count < 2 || isMoving)
            return;
        var old = _offerData[_index].Instance;
        Select((_index + (forward ? 1 : _offerData.Count - 1)) % _offerData.Count);
        OfferIndexChange.Invoke(_index);
        AnimateExit(old, () => AnimateEnter(_offerData[_index].Instance, null));
    }

    void Select(int index)
    {
        _index = circleHandler.Highlighted = index;
        currentElement.Text = $"{OfferKey.GetLocalization()} {index + 1}/{_offerData.Count}";
        SetScrollOnClickEvent(_offerData[index].Button);
        SetMoving(true);
    }

    void SetMoving(bool value)
    {
        isMoving = value;
        leftBtn.Interactable = rightBtn.Interactable = !value && _offerData.Count > 1;
    }

    void AnimateExit(SceneObject node, Action done)
    {
        node.GetOrAdd<CanvasGroup>().TweenFade(0, animationTime);
        node.Transform.TweenScale(SmallScale, animationTime).SetEase(scaleDownCurve).OnComplete(() =>
        {
            node.SetActive(false);
            done();
        });
    }

    void AnimateEnter(SceneObject node, Action? done)
    {
        var group = node.GetOrAdd<CanvasGroup>();
        (node.Transform.LocalScale, group.Alpha) = (new Vector3(SmallScale), 0);
        node.SetActive(true);
        group.TweenFade(1, animationTime);
        node.Transform.TweenScale(1, animationTime).SetEase(scaleUpCurve).OnComplete(() =>
        {
            SetMoving(false);
            done?.Invoke();
        });
    }
}
