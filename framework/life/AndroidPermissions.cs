namespace Ostrel;

/// <summary>Asks the user for what the program may use. A desktop has no say in it: what the machine has may be used, and the answer comes by itself.</summary>
public static class AndroidPermissions
{
    public static readonly IReadOnlyList<string> CONTACT = ["android.permission.READ_CONTACTS", "android.permission.WRITE_CONTACTS"];
    public static readonly IReadOnlyList<string> CAMERA = ["android.permission.CAMERA"];
    public static readonly IReadOnlyList<string> PHONE = ["android.permission.READ_PHONE_STATE"];
    public static readonly IReadOnlyList<string> LOCATION_COARSE = ["android.permission.ACCESS_COARSE_LOCATION"];
    public static readonly IReadOnlyList<string> LOCATION_FINE = ["android.permission.ACCESS_FINE_LOCATION"];
    public static readonly IReadOnlyList<string> READ_STORAGE = ["android.permission.READ_EXTERNAL_STORAGE"];
    public static readonly IReadOnlyList<string> WRITE_STORAGE = ["android.permission.WRITE_EXTERNAL_STORAGE"];
    public static readonly IReadOnlyList<string> STORAGE = [.. READ_STORAGE, .. WRITE_STORAGE];
    public static readonly IReadOnlyList<string> READ_MEDIA_IMAGES = ["android.permission.READ_MEDIA_IMAGES"];
    public static readonly IReadOnlyList<string> RECORD_AUDIO = ["android.permission.RECORD_AUDIO"];

    static AndroidPermissions() => Engine.OnReset(() => (DeniesAll, OnPermissionResult) = (false, null));

    /// <summary>Every answer goes to every listener: look at the code.</summary>
    public static event Action<RequestCode, Result>? OnPermissionResult;

    /// <summary>Goes out with a question and comes back with its answer.</summary>
    public enum RequestCode
    {
        CONTACT = 0,
        CAMERA = 1,
        PHONE = 2,
        LOCATION_COARSE = 5,
        LOCATION_FINE = 6,
        STORAGE = 10,
        RECORD_AUDIO = 11,
        READ_MEDIA_IMAGES = 12,
    }

    public enum Result { Granted, UserCancelled, Denied }

    /// <summary>A user who refuses everything; for tests.</summary>
    public static bool DeniesAll { get; set; }

    public static bool HasPermissions(IReadOnlyList<string> permissions) =>
        !DeniesAll && (!permissions.Contains(CAMERA[0]) || Platform.Permission(Permission.Camera));

    /// <summary>The answer comes as <see cref="OnPermissionResult"/> in a later frame.</summary>
    public static void RequestPermissions(IReadOnlyList<string> permissions, RequestCode code)
    {
        var result = HasPermissions(permissions) ? Result.Granted : Result.Denied;
        Dispatcher.Add(() => OnPermissionResult?.Invoke(code, result));
    }

    /// <summary>What to ask for before a picture is saved.</summary>
    public static (IReadOnlyList<string> Permissions, RequestCode Code) GetStorageRequestConsiderSDK() => (STORAGE, RequestCode.STORAGE);
}
