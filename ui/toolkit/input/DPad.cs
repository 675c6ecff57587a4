/*
 * Carries a direction through HardwareInputManager.ExternalDPadPress, which hands it unchanged to
 * the listeners of DPadPressed.
 */
namespace Ostrel;

public enum DPad { Up, Down, Left, Right }
