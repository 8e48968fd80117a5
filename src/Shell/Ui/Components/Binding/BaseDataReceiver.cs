namespace Harbinet.MVVM;

/// <summary>Follows one member of the nearest view model of a name, on this object or above it, and shows its value.</summary>
public abstract class BaseDataReceiver<T> : Component
{
    public string _fieldId = "";
    public string _viewModelId = "";

    SceneViewModelBehaviour? _viewModel;

    protected int fieldNumericId => SceneViewModelBehaviour.HashOf(_fieldId);

    protected SceneViewModelBehaviour? viewModel
    {
        get
        {
            var id = SceneViewModelBehaviour.HashOf(_viewModelId);
            if (_viewModel.IsPresent() && _viewModel.numericId == id)
                return _viewModel;
            _viewModel = null;
            for (var at = Transform; at is not null && _viewModel is null; at = at.Parent)
                if (at.SceneObject.ActiveInHierarchy)
                    _viewModel = Array.Find(at.GetComponents<SceneViewModelBehaviour>(), found => found.numericId == id);
            return _viewModel;
        }
    }

    public abstract void OnDataReceived(T? value);

    protected override void OnEnable()
    {
        if (viewModel is not null)
            Subscribe();
    }

    protected override void OnDisable()
    {
        if (viewModel is not null)
            Unsubscribe();
    }

    protected virtual void Subscribe() => viewModel?.SubscribeTo<T>(fieldNumericId, OnDataReceived);

    protected virtual void Unsubscribe() => viewModel?.UnsubscribeFrom<T>(fieldNumericId, OnDataReceived);
}
