namespace Ostrel.Sky;

/// <summary>Where other programs of this one's maker find tonight's sky. No desktop has such a program yet.</summary>
public static class WidgetHelper
{
    public static string ContainerName => "group.com.ostreltechnology.tavoro";
}
