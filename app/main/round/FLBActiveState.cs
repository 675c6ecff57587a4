/*
 * Gives the two values of FloatingButton.FLBActiveState, which is Active, 0, until it is set.
 */
namespace Ostrel.NoctovaPro;

public enum FLBActiveState { Active = 0, Inactive = 1 }
