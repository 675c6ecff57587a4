namespace Ostrel;

/// <summary>Makes the controls of rows from templates.</summary>
public interface IMenuBuilder
{
    /// <param name="path">Below the folder of interface templates.</param>
    /// <param name="isEnabled">Without it the template's form for what can't be used is taken.</param>
    T? Create<T>(string path, Control? parent, bool isEnabled) where T : Control;

    T? CreateWithFullPath<T>(string fullpath, SceneObject? parent, bool isEnabled) where T : Control;
}
