namespace Kernel.Mechanics.ContainerBlockers;

public enum ContainerBlockerSkin
{
    Black,
    Ice,
    Count,
}
