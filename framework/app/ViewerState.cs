namespace Ostrel.Service.Core;

/// <summary>A random name for this installation, with which the servers tell it from others. It says nothing about the user.</summary>
public static class ViewerState
{
    private const string IdKey = "ViewerState.Id";

    private static string _id = "";

    static ViewerState() => Engine.OnReset(() => _id = "");

    public static string Id
    {
        get
        {
            if (_id.Length > 0)
                return _id;
            _id = PreferencesEx.GetString(IdKey);
            if (_id.Length > 0)
                return _id;
            _id = Guid.NewGuid().ToString("D");
            PreferencesEx.SetString(IdKey, _id);
            PreferencesEx.Save();
            return _id;
        }
    }
}
