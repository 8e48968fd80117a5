using System.ComponentModel;
using Component = Harbinet.Engine.Component;

namespace Zivazo;

/// <summary>A view model that announces its changed properties by name.</summary>
public abstract class BaseViewModel : INotifyPropertyChanged
{
    public event PropertyChangedEventHandler? PropertyChanged;

    /// <summary>Stores a value without announcing it.</summary>
    /// <returns>Whether it is another one.</returns>
    protected bool SetProperty<T>(ref T storage, T value) => PropertyStore.Set(ref storage, value);

    /// <summary>Announces these properties when the value is another one.</summary>
    protected void SetProperty<T>(ref T storage, T value, params ReadOnlySpan<string> propertyNames)
    {
        if (!SetProperty(ref storage, value))
            return;
        foreach (var name in propertyNames)
            OnPropertyChanged(new PropertyChangedEventArgs(name));
    }

    protected virtual void OnPropertyChanged(PropertyChangedEventArgs args) => PropertyChanged?.Invoke(this, args);
}

/// <inheritdoc cref="BaseViewModel"/>
public abstract class BaseSceneViewModel : Component, INotifyPropertyChanged
{
    public event PropertyChangedEventHandler? PropertyChanged;

    /// <inheritdoc cref="BaseViewModel.SetProperty{T}(ref T, T)"/>
    protected bool SetProperty<T>(ref T storage, T value) => PropertyStore.Set(ref storage, value);

    /// <inheritdoc cref="BaseViewModel.SetProperty{T}(ref T, T, ReadOnlySpan{string})"/>
    protected void SetProperty<T>(ref T storage, T value, params ReadOnlySpan<string> propertyNames)
    {
        if (!SetProperty(ref storage, value))
            return;
        foreach (var name in propertyNames)
            OnPropertyChanged(new PropertyChangedEventArgs(name));
    }

    protected virtual void OnPropertyChanged(PropertyChangedEventArgs args) => PropertyChanged?.Invoke(this, args);
}

static class PropertyStore
{
    public static bool Set<T>(ref T storage, T value)
    {
        if (EqualityComparer<T>.Default.Equals(storage, value))
            return false;
        storage = value;
        return true;
    }
}
