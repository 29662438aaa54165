global using Kernel.Animations;
global using Xunit;
