using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using Ostrel.Service.Core;

namespace Ostrel;

public static partial class Device
{
    // Drivers have no common way to tell it.
    private const string Unknown = "unknown";

    /// <summary>Lines that the program adds to the description.</summary>
    public static Func<string>? GetDeviceAdditionalDescription { get; set; }

    /// <summary>The machine in one line a fact, for letters to the makers.</summary>
    public static string GetDeviceDescription()
    {
        var (vendor, renderer, openGl, shaders) = Gpu.Driver;
        var (displayWidth, displayHeight) = Screen.Display;
        var languages = ServiceInitializer.Instance<ILanguages>();
        (string Name, object? Value)[] facts =
        [
            ("OS", RuntimeInformation.OSDescription),
            ("Model", Model),
            ("Resolution", $"{Screen.Width}x{Screen.Height}"),
            ("Display Resolution", $"{displayWidth}x{displayHeight}"),
            ("DPI", Screen.Dpi),
            ("DeviceDPI", Dpi),
            ("Version ", GetVersionString()),
            ("System Memory Size", GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20),
            ("Graphics Memory Size", Unknown),
            ("Graphics Device ID", renderer),
            ("Graphics Device Vendor ID", vendor),
            ("Graphics API Version", openGl),
            ("Graphics ShaderLevel", shaders.Length > 0 ? shaders : Unknown),
            ("Graphics ComputeShaders", openGl.Length > 0 ? YesNo(Gpu.HasComputeShaders) : Unknown),
            ("ProcessorType", RuntimeInformation.ProcessArchitecture),
            ("ProcessorCount", Environment.ProcessorCount),
            ("Accelerometer", YesNo(Platform.Sensors.IsPresent)),
            ("Gyroscope", YesNo(Platform.Sensors.IsPresent)),
            ("Location Service", YesNo(Platform.Permission(Permission.Position))),
            ("Is Tablet", YesNo(IsTablet)),
            ("Split Mode", YesNo(false)),
            ("Safe Area (native)", SafeZones.GetNativeSafeZoneInsets()),
            ("Safe Area (ui)", SafeZones.GetInterfaceSafeZoneInsets()),
            ("Small Scale", Utils.WindowScale(0)),
            ("Big Scale", Utils.WindowScale(1)),
            ("Udtag", ViewerState.Id),
            ("Active Language", languages?.ActiveLanguage),
            ("System Language", languages?.SystemLanguage),
        ];
        var text = new StringBuilder();
        foreach (var (name, value) in facts)
            if (value is not null)
                text.Append(CultureInfo.InvariantCulture, $"{name}: {value}\n");
        return text.Append(GetDeviceAdditionalDescription?.Invoke()).ToString();
    }

    private static string YesNo(bool answer) => answer ? "Yes" : "No";
}
