namespace Kernel.Mechanics.PairBlockers;

public enum ContainerPairBlockerSkin
{
    CutRope,
    KeyLock,
    Count,
}
